/*
 * Tests how spells and relics are drawn, limited, banned, reserved and restored. Some tests go
 * through the static PoolManager, which the constructor resets without bans once the difficulty is
 * set; others build their own Pool and move units between locations by hand. A unit's location
 * decides whether it can be drawn, is out on offer, or is gone, so the tests mostly follow units
 * from one location to the next.
 */
using static MorvellanLogic.ESpellSelectFilter;

namespace Morvellan.Tests;

public sealed class PoolTests : RunTest
{
    public PoolTests()
    {
        Player.SetDifficulty(1, -1);
        PoolManager.ResetPool([], [], false);
    }

    [Theory]
    [InlineData(None, "Top")]
    [InlineData(ExceptLow | ExceptMid, "Top")]
    [InlineData(ExceptTop | ExceptLow | Red, "Mid")]
    [InlineData(ExceptTop | ExceptMid, "Low")]
    [InlineData(ExceptTop | Blue | Yellow, "Low Mid")]
    public void A_filter_says_what_is_offered(ESpellSelectFilter filter, string tiers)
    {
        // Twenty rounds of three spells give a spell of the wrong tier sixty chances to show up.
        for (int i = 0; i < 20; i++)
        {
            var spells = PoolManager.GetSpells(3, filter);
            Assert.Equal(3, spells.Distinct().Count());
            foreach (string name in spells)
            {
                var spell = SpellManager.GetInfo(name);
                // This is a substring test: with "Low Mid" either tier passes, and neither has to
                // turn up.
                Assert.Contains($"{spell.dropType}", tiers);
                Assert.True(SpellManager.PassFilter(spell, filter));
            }
            PoolManager.FlushDrawReserved();
        }
    }

    /// <summary>
    /// Two copies may be out: the third waits until one comes back, and with both taken all are
    /// gone.
    /// </summary>
    [Fact]
    public void A_pool_keeps_count_of_what_is_out()
    {
        var pool = new Pool();
        for (int i = 0; i < 3; i++)
            pool.AddUnit(new() { id = 7, location = PoolUnit.ELocation.Drawed });
        pool.AddUnit(new() { id = 7, location = PoolUnit.ELocation.Auxiliary });
        // Four copies of item 7 exist, three of them drawable, but the limit is 2. The limit, not
        // the stock, is what makes the fourth draw below come back null.
        pool.SetLimits(7, 2);

        Assert.NotNull(pool.DrawItem(0, []));
        // The list holds ids to leave out, so this draw finds nothing although copies are left and
        // the limit is not reached.
        Assert.Null(pool.DrawItem(0, [7]));
        Assert.NotNull(pool.DrawItem(1, []));
        Assert.Null(pool.DrawItem(0, []));
        Assert.True(pool.RemoveUnit(7));
        // One copy has been taken and another is still out on offer, which uses up the limit of 2.
        // Putting the offered copy back makes room for one more draw.
        pool.MoveAll(PoolUnit.ELocation.DrawReserved, PoolUnit.ELocation.Drawed);
        Assert.NotNull(pool.DrawItem(0, []));
        Assert.True(pool.RemoveUnit(7));
        Assert.False(pool.RemoveUnit(7));
        // Two removals succeeded, yet four units are counted: once the limit is used up, the
        // leftover copies go to Removed as well, including the Auxiliary one.
        Assert.Equal(4, pool[PoolUnit.ELocation.Removed].Count);
        Assert.Empty(pool.Remains);
    }

    [Fact]
    public void Taken_and_banned_items_are_not_offered_and_taking_reserves_related_ones()
    {
        string banned = SpellManager.DrawableSpells.First();
        int relic = RelicDef.GetKey("Aegis");
        PoolManager.ResetPool([SpellDef.GetKey(banned)], [relic], false);
        Assert.DoesNotContain(banned, PoolManager.CreatableSpells);
        Assert.DoesNotContain("Aegis", PoolManager.RemainRelics);

        // Counts in the serialized data, so a reservation has to show up in what would be saved.
        int Spares() => PoolManager.Serialize().spellUnits.Count(IsReserved);
        static bool IsReserved(PoolUnit unit) => unit.location == PoolUnit.ELocation.Reserved;
        string taken = PoolManager.GetSpells(1, ExceptTop)[0];
        Player.AddSpell(taken);
        Assert.NotEqual(0, Spares());
        // Reservations made by taking a spell last until this flush.
        PoolManager.FlushAuxiliary();
        Assert.Equal(0, Spares());

        Player.AddRelic("LeatherJacket", -1);
        Assert.DoesNotContain("LeatherJacket", PoolManager.RemainRelics);
    }

    [Fact]
    public void An_offer_is_as_large_and_as_good_as_the_run_makes_it()
    {
        Player.Instance!.runes = [(RuneDef.GetKey("Rune_AutoEnchant"), 4)];
        Player.AddOption(EOption.RewardFewSpells_Lv1);
        RewardItem Offer(float draw)
        {
            // Scripts the next fifty random steps with the same value, so the rolls made while
            // building the offer have a known outcome.
            Player.Instance!.randomGenerator.Reset(
                1,
                [.. Enumerable.Range(1, 50).Select(step => new Rnd(step, draw))]
            );
            return RewardItem.GetSpellItem(ExceptTop | ExceptLow);
        }

        var offer = Offer(.39f);
        Assert.Equal(2, offer.items.Count);
        // With a rune value of 4, a roll of .39 reinforces the spells and a roll of .4 does not:
        // the chance is 40 percent and the comparison is strict. The spare set in aux is rolled in
        // the same way.
        Assert.All(offer.items.Concat(offer.aux!), spell => Assert.EndsWith("_Reinforced", spell));
        Assert.All(Offer(.4f).items, spell => Assert.False(spell.EndsWith("_Reinforced")));

        // Kept before the refresh, which moves this very list into items. There is one spare set,
        // so a second refresh fails.
        var second = offer.aux;
        Assert.True(offer.Refresh());
        Assert.Same(second, offer.items);
        Assert.False(offer.Refresh());
    }

    [Fact]
    [MayLog("in the saved pools: 9998")]
    public void Loading_pools_drops_only_unknown_entries()
    {
        var data = PoolManager.Serialize();
        int spells = data.spellUnits.Count;
        // The unknown id goes to the front, so the known entries behind it must survive its being
        // dropped. The count was read before this insertion.
        data.spellUnits.Insert(0, new() { id = 9998, location = PoolUnit.ELocation.Undrawed });
        data.relicUnits.Insert(0, new() { id = 9998, location = PoolUnit.ELocation.Undrawed });

        PoolManager.Deserialize(data);

        Assert.Equal(spells, PoolManager.Serialize().spellUnits.Count);
    }

    [Fact]
    public void Loaded_pools_give_up_the_same_copies()
    {
        Pool played = new(),
            loaded = new();
        // The two prices tell the copies of id 1 apart, so the JSON at the end shows which one was
        // removed.
        foreach (int price in (int[])[70, 80])
            played.AddUnit(
                new()
                {
                    id = 1,
                    price = price,
                    location = PoolUnit.ELocation.Auxiliary,
                }
            );
        // Moving the units in reverse gives this pool a history that the loaded one lacks.
        // RemoveUnit must choose by what is stored, not by that history.
        foreach (var unit in played.AllUnits.Reverse().ToArray())
            played.MoveTo(unit, PoolUnit.ELocation.Drawed);
        foreach (var unit in played.AllUnits)
            loaded.AddUnit(unit.Copy());

        played.RemoveUnit(1);
        loaded.RemoveUnit(1);

        Assert.Equal(MorvellanJson.Write(played.AllUnits), MorvellanJson.Write(loaded.AllUnits));
    }
}
