/*
 * Calls the hooks of the relics in Relic.infos against a prepared fight and checks that the calls
 * alone leave the serialized player and combat state as it was, then checks pictures and texts in
 * two languages. The constructor sets up orbs and tile anew for each test case, because xUnit
 * builds a new instance per case. Hold, Counter and LostByMonsters are shorthands for handing out
 * relics and reading back results.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EElementCont;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

/// <summary>
/// Relics are written as "Potato, MagicBomb 2", where the number is the relic's counter.
/// </summary>
public sealed partial class RelicTests : BuffFight
{
    /// <summary>Puts orbs in the bag to draw and sets the fight on a forest tile.</summary>
    public RelicTests()
    {
        Do(ElementAdd(player, EElement.Grey, 9, false, Unused));
        Stage.tileType = EMapTile.FOREST;
    }

    static StageRuntime Stage => CombatData.CurrentStage!;

    /// <summary>
    /// Splits relics at a comma plus a space, and a name from its counter at a single space:
    /// "Potato, MagicBomb 2" becomes AddRelic("Potato", -1) and AddRelic("MagicBomb", 2). A counter
    /// that is not a whole number throws in int.Parse.
    /// </summary>
    static void Hold(string relics)
    {
        foreach (string[] relic in relics.Split(", ").Select(relic => relic.Split(' ')))
            Player.AddRelic(relic[0], relic.Length > 1 ? int.Parse(relic[1]) : -1);
    }

    static int Counter(string relic) => Player.GetRelicValue(relic);

    /// <summary>
    /// Equals the health lost as long as the enemies started with 100 between them, since the sum
    /// runs over the whole stage.
    /// </summary>
    int LostByMonsters => 100 - Stage.Enemies.Sum(enemy => enemy.Health);

    [Fact]
    public void Calling_a_hook_changes_no_state()
    {
        var card = Book.Spells[0];
        var cast = new SSpellParams(card.Info, player, card);
        var hit = Attack(player, 99, Direct | Pierce | Poison, monster)
            .SetRepeatCount(2)
            .SetCaster(card);
        var amount = new SActionAmount(99) { damageType = Direct | Pierce | Poison };
        Give(player, "Reflect 3, Illumination 3, Regeneration 3, SideEffect 1");
        foreach (var info in Relic.infos)
            Player.AddRelic(info.name, 2);
        // Taken after the buffs and relics are handed out, so a later difference can come only
        // from the loop below.
        string before = State();

        foreach (var relic in Relic.Held())
        {
            var (row, hooks) = (relic.Info, relic.Info.actionUnit);
            // Whatever the hooks return is dropped, here and below: the test is about side effects
            // of the call itself. A relic without hooks or timed actions yields an empty loop.
            foreach (var (_, hook) in hooks?.onTimeActions ?? [])
                hook(row, player);
            hooks?.onSpellAction?.Invoke(row, player, cast);
            hooks?.onUseSpellAction?.Invoke(row, player, cast);
            hooks?.onDrawAction?.Invoke(row, player, SElement.Rainbow);
            hooks?.onDrawAction?.Invoke(row, player, SElement.purple);
            hooks?.onDropAction?.Invoke(row, player, new([SElement.red], false));
            // Both sides serve as target, so a hook that branches on who was hit is tried either
            // way.
            foreach (var target in (Character[])[player, monster])
            {
                hooks?.onAfterAttackAction?.Invoke(row, player, new(hit, target, 40, 9, Direct));
                hooks?.onAfterShieldAction?.Invoke(row, player, new(hit, target, 9));
                foreach (var buff in row.buffs ?? [])
                    hooks?.onAfterBuffAction?.Invoke(row, player, new(hit, target, buff, 2));
            }
            hooks?.onAfterCooling?.Invoke(
                row,
                player,
                new(hit, new Dictionary<SpellCore, int> { [card] = 2 })
            );
            hooks?.onAfterDestroied?.Invoke(row, player, new(hit, [card]));
            hooks?.onDeathDoor?.Invoke(row, player, new(hit, amount));
            hooks?.onKilled?.Invoke(row, player, new(monster, hit, amount));
            Assert.NotNull(row.Description);
            // Compared after each relic, so the failure message names the one whose hook changed
            // something.
            Assert.True(before == State(), relic.id);
        }

        static string State() =>
            MorvellanJson.Write((PlayerJourney)Player.Instance!)
            + MorvellanJson.Write(CombatData.Instance);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_relic_has_a_picture_and_texts_with_valid_placeholders(string language)
    {
        Terms.Language = language;
        foreach (var relic in Relic.infos)
        {
            Assert.True(relic.Title != "" && relic.Description != "", relic.name);
            string text = Terms.Find(relic.GetLocalizedDescTerm())!;
            Wording.Check(relic.name, text, relic.funcs, relic.funcDic, relic.buffs);
            Assert.True(
                Textures.Find($"Relic/{relic.name}") != null,
                $"{relic.name} has no picture"
            );
        }
    }
}
