using static MorvellanLogic.EDropType;

namespace Morvellan.Tests;

public sealed class KeyTests
{
    [Fact]
    public void Relics_keep_their_numbers()
    {
        Assert.Equal(
            [1, 29, 104, 106, 240, 9999],
            new[]
            {
                "Potato",
                "1+1=3",
                "PurpleConverter",
                "MediumWaistPocket",
                "petBlody",
                "potato",
            }.Select(RelicDef.GetKey)
        );
        Assert.Equal("None", RelicDef.GetKey(105));
        Assert.All(Relic.infos, relic => Assert.True(RelicDef.Contains(relic.name)));
    }

    [Theory]
    [InlineData(1, "Attack")]
    [InlineData(23, "MaxHpByBossWin")]
    [InlineData(30, "HalfDiscountRandom")]
    [InlineData(36, "BluePower")]
    [InlineData(42, "SaveRedElement")]
    [InlineData(49, "BluePowerByPurpleSpell")]
    [InlineData(61, "Reflect")]
    public void Runes_keep_their_numbers(int key, string rune) =>
        Assert.Equal(key, RuneDef.GetKey($"Rune_{rune}"));

    /// <summary>
    /// Without hooks, and without a rule elsewhere that asks for its id, an entry does nothing.
    /// </summary>
    [Fact]
    public void Every_relic_and_rune_has_a_rule()
    {
        var relics = Relic.infos.FindAll(it =>
            it is { actionUnit: null, dropType: not Deprecated }
        );
        var runes = Rune.infos.FindAll(it =>
            it is { onTimeActions: null, onSpellAction: null, type: not ERuneType.Etc }
        );

        Assert.Empty(relics.Select(relic => relic.name).Except(Constants(typeof(RelicId))));
        Assert.Empty(runes.Select(rune => rune.name).Except(Constants(typeof(RuneId))));
    }

    [Fact]
    public void Every_id_that_a_rule_asks_for_is_in_its_catalogue()
    {
        Assert.Empty(Constants(typeof(RelicId)).Except(Relic.infos.Select(it => it.name)));
        Assert.Empty(Constants(typeof(RuneId)).Except(Rune.infos.Select(it => it.name)));
        Assert.All(
            Constants(typeof(SpellId)),
            id => Assert.True(SpellManager.TryGetInfo(id, out _), id)
        );
    }

    static IEnumerable<string> Constants(Type ids) =>
        ids.GetFields().Select(field => (string)field.GetRawConstantValue()!);

    [Fact]
    public void A_misspelt_id_is_an_error()
    {
        using var log = new LogLines();
        Player.Instance = new PlayerJourney();
        Player.AddRelic("Potato", -1);

        Assert.False(Player.HasRelic("potato"));
        Assert.Equal(0, Player.GetRuneValue("Rune_Hp"));

        Assert.Equal(
            ["There is no relic \"potato\".", "There is no rune \"Rune_Hp\"."],
            log.Errors
        );
    }

    [Theory]
    [InlineData("Rune_Attack|Rune_Draw", 105, "Rune_Attack|Rune_Draw", 1)]
    [InlineData(
        "Rune_Reflect|Rune_Golden|Rune_None",
        615600,
        "Rune_Reflect|Rune_Golden|Rune_None",
        1
    )]
    [InlineData("Rune_Attack|Rune_None|Rune_Draw", 10005, "Rune_Attack|Rune_Draw", 1)]
    [InlineData("Rune_None", 0, "Rune_None|Rune_None|Rune_None|Rune_None", 0)]
    [InlineData("Rune_Ether", 52, "Rune_Ether", 0)]
    [InlineData("", 99, "Rune_Unknown", 0)]
    [InlineData("Rune_Attack|Rune_Nothing", 99, "Rune_Unknown", 0)]
    [InlineData("Rune_Draw|Rune_HP|Rune_HP|Rune_HP|Rune_HP", 99, "Rune_Unknown", 0)]
    [MayLog("Rune_Nothing")]
    public void Runes_fold_into_a_number(string id, int key, string unfolded, int fusionLevel)
    {
        Assert.Equal(key, RuneDef.GetKey(id));
        Assert.Equal(unfolded, RuneDef.GetId(key));
        Assert.Equal(fusionLevel, RuneDef.GetFusionCount(key));
    }

    [Fact]
    public void A_broken_rune_names_its_broken_option()
    {
        using var log = new LogLines();

        RuneDef.GetKey("Rune_Nothing");
        RuneDef.GetKey("Rune_Attack|Rune_Nothing");

        Assert.Equal(["Invalid Rune Option Key!!! : Rune_Nothing, Index_1"], log.Errors);
    }

    [Fact]
    public void Only_real_runes_are_valid()
    {
        Assert.All(RuneDef.AllIds, id => Assert.True(RuneManager.IsValidId(id)));
        Assert.True(RuneManager.IsValidId("Rune_Attack|Rune_None"));
        Assert.All(
            ["xyz", "Rune_None", "Rune_Unknown"],
            id => Assert.False(RuneManager.IsValidId(id))
        );
        Assert.False(RuneManager.TryGetInfo("Rune_Attack|Rune_Unknown", out _));
    }

    [Theory]
    [InlineData("Rune_Attack", 0, 2)]
    [InlineData("Rune_Attack", 4, 1250)]
    [InlineData("Rune_Attack|Rune_Draw|Rune_HP", 2, 200)]
    public void Runes_come_apart_into_pieces(string id, int rank, int pieces) =>
        Assert.Equal(pieces, RuneManager.GetPieceByDecompose(id, rank));
}
