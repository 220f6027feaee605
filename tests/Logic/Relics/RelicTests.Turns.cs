/*
 * Checks relics that act at fixed moments: when a fight begins or ends, and around the draw,
 * cooling and end of a turn. Tests equip relics with Hold, set the health, gold or buffs that a
 * relic depends on, and then play just the needed moment with During and a TimeWindow. That order
 * matters, since a relic sees only the state present when its window runs. Windows can be played
 * in sequence to follow a stored value from one phase to the next.
 */
using static MorvellanLogic.EElementCont;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

// Relics that act at the start or end of a turn or fight.
partial class RelicTests
{
    /// <summary>
    /// A stored number can set the size of the effect: ShieldIgnoreRelicE 4 gives Piercing 4, while
    /// the same relic without a number gives none. In the last row the 4 health above 50 is
    /// healing.
    /// </summary>
    [Theory]
    [InlineData("Potato, DolorousStatue", "Regeneration 3, Anger 2, MagicPower 4", 50)]
    [InlineData("BubbleGum, Telescope", "", 50)]
    [InlineData("GoldRelicC", "MagicPower 2, MagicResist 2", 50)]
    [InlineData("WaterPowerRelicB 3, ShieldIgnoreRelicE", "MagicPower 3, MagicResist 3", 50)]
    [InlineData("ShieldIgnoreRelicE 4, BasicStatsPower 0", "Piercing 4", 50)]
    [InlineData("EmergencyPotion, Medication", "", 50)]
    [InlineData(
        "RisingJacket, RainbowStone",
        "Armor 3, Retain 2, MagicPower 1, MagicResist 1, Regeneration 2, shield 15",
        50
    )]
    [InlineData("PurpleStoneStatue, HerbalPowder, petPurling", "Illumination 3", 54)]
    public void Relics_act_when_a_fight_starts(string relics, string buffs, int health)
    {
        PlayerJourney.Gold = 250;
        Hold(relics);

        During(TimeWindow.CombatStart);

        Assert.Equal((buffs, health), (BuffsOf(player), player.Health));
    }

    /// <summary>
    /// RedEyesMask works at 25 health but not at 26. SmileBadge needs Regeneration to be present.
    /// With Retain 1, IceThronRelicB keeps Reflect 2 and uses up Retain, whereas ConchShell halves
    /// Reflect and keeps Retain.
    /// </summary>
    [Theory]
    [InlineData("RedEyesMask, BlueMouthMask", 25, "", "MagicPower 3, MagicResist 3")]
    [InlineData("RedEyesMask", 26, "", "")]
    [InlineData("SmileBadge", 50, "Regeneration 2", "Regeneration 2, Illumination 4")]
    [InlineData("SmileBadge", 50, "", "")]
    [InlineData("IceThronRelicB", 50, "Reflect 2, Retain 1", "Reflect 2")]
    [InlineData("ConchShell", 50, "Reflect 2, Retain 1", "Reflect 1, Retain 1")]
    public void Relics_act_when_a_turn_starts(
        string relics,
        int health,
        string before,
        string after
    )
    {
        Hold(relics);
        player.Health = health;
        if (before != "")
            Give(player, before);

        During(TimeWindow.AfterShieldLoss);

        Assert.Equal(after, BuffsOf(player));
    }

    /// <summary>
    /// Rows in pairs mark limits: LeatherGloves needs the full 100 health, and MagicTape does
    /// nothing at 20. GlassGloves adds LightSource 3. If the player already had 1, the resulting 4
    /// gives Illumination 4 and drops to 3; if not, the new LightSource stays at 3 and gives
    /// nothing yet.
    /// </summary>
    [Theory]
    [InlineData("GoldenBell", 50, "Illumination 3", "Illumination 6", 50)]
    [InlineData("GoldenBell", 50, "", "", 50)]
    [InlineData("LeatherGloves", 99, "", "", 99)]
    [InlineData("LeatherGloves", 100, "", "MagicPower 2, MagicResist 2", 100)]
    [InlineData("GlassGloves", 50, "", "MagicPower 3, MagicResist 3, LightSource 3", 50)]
    [InlineData(
        "GlassGloves",
        50,
        "LightSource 1",
        "LightSource 3, MagicPower 3, MagicResist 3, Illumination 4",
        50
    )]
    [InlineData("MagicTape, CookiePouch", 19, "", "", 25)]
    [InlineData("MagicTape", 20, "", "", 20)]
    [InlineData("WaterWheel", 50, "Armor 5", "Armor 3, shield 9", 50)]
    [InlineData("WaterWheel, PullUpBand, PhotonCapture 0", 50, "", "", 50)]
    [InlineData("PhotonCapture 2", 50, "", "Illumination 2", 50)]
    [InlineData(
        "IceArmorRelicA, IceArmorRelicD",
        50,
        "Armor 4, MagicResist 1",
        "Armor 4, MagicResist 1, shield 10",
        50
    )]
    public void Relics_act_when_a_turn_ends(
        string relics,
        int health,
        string before,
        string after,
        int left
    )
    {
        Hold(relics);
        player.Health = health;
        if (before != "")
            Give(player, before);

        During(TimeWindow.TurnEnd);

        Assert.Equal((after, left), (BuffsOf(player), player.Health));
    }

    [Fact]
    public void MoneyGun_gives_gold_only_for_its_own_kills()
    {
        Hold("MoneyGun 1");
        PlayerJourney.Gold = 95;
        // Low enough for the relic's own damage to kill whoever is left after the first kill.
        foreach (var enemy in Combat.Current!.EnemyCamp.Characters)
            enemy.Health = 9;

        Do(Kill(player, monster));
        // The ordinary kill pays nothing. Only the relic's kill in the next window adds 10 gold
        // and takes its value from 1 to 0.
        Assert.Equal(95, PlayerJourney.Gold);
        During(TimeWindow.AfterCooling);

        Assert.Empty(Combat.Current.EnemyCamp.Characters);
        Assert.Equal((105, 0), (PlayerJourney.Gold, Player.GetRelicValue("MoneyGun")));
    }

    [Fact]
    public void ExtinctionRelicC_restores_its_spells_every_turn()
    {
        Hold("ExtinctionRelicC, ExtinctionRelicB");
        // Played twice on purpose: the exact list of three names below fails if the second pass
        // adds the spells again.
        During(TimeWindow.AfterDraw);
        During(TimeWindow.AfterDraw);
        string[] names = ["ExtinctionAttackB", "ExtinctionBuffA", "ExtinctionDefenseA"];
        var restored = Book.Spells.Where(card => card.Id.StartsWith("Extinction")).ToArray();
        Assert.Equal(names, restored.Select(card => card.Id).Order());

        Do(SpellDestroy(player, ESpellSelectType.SPECIFIC, 0, 1, restored));
        // Destroying a spell heals 3, from 50 to 53.
        Assert.Equal(53, player.Health);
        During(TimeWindow.AfterDraw);

        // Reads the same card objects that were collected before the destruction, so the relic
        // must reset those cards and not add new ones.
        Assert.All(restored, card => Assert.Equal(0, card.Cooltime));
    }

    [Fact]
    public void Spells_cast_by_a_waist_pocket_trigger_other_relics()
    {
        Hold("LargeWaistPocket, PurpleLeaf, ShootingStar");
        foreach (string spell in (string[])["Hammock", "TeddyKeyring", "Shield"])
            Book.AddSpell(spell, Used);

        During(TimeWindow.CombatStart);

        // Two of the three pocket spells count for PurpleLeaf, each worth MagicPower 1; a cast of
        // Shield gives none.
        Assert.Equal(2, player.GetBuff(EBuff.MagicPower, 0));
        Assert.Equal(2, Book.Used.Count(orb => orb == SElement.Rainbow));
    }

    /// <summary>
    /// Hold names no number, so the relic begins with its own count of 3. On a forest tile it
    /// spends one and brings the enemies to 0 health; on a field both stay untouched.
    /// </summary>
    [Theory]
    [InlineData(EMapTile.FOREST, 2, 0)]
    [InlineData(EMapTile.FIELD, 3, 100)]
    public void MagicBomb_explodes_only_on_forest_tiles(EMapTile tile, int left, int health)
    {
        Hold("MagicBomb");
        // Must be set before CombatStart is played, because the relic looks at the tile then.
        Stage.tileType = tile;

        During(TimeWindow.CombatStart);

        Assert.Equal(left, Player.GetRelicValue("MagicBomb"));
        Assert.Equal(health, Stage.Enemies.Sum(enemy => enemy.Health));
    }

    [Fact]
    public void ElementMesh_turns_free_hand_slots_into_draws()
    {
        Hold("ElementMesh 0");
        Do(AddDrawCapacity(player, 5 - Book.ElementCapacity, ETimeLimit.BATTLE));
        Draw("rb");

        During(TimeWindow.TurnEnd);
        // Five slots less the two orbs drawn above leave 3 free, which the relic stores until the
        // next turn starts.
        Assert.Equal(3, Counter("ElementMesh"));
        During(TimeWindow.AfterShieldLoss);

        // One orb costs 2 of the stored 3, and the remaining 1 is kept.
        Assert.Equal((1, 3), (Counter("ElementMesh"), Hand.Length));
    }

    [Fact]
    public void JudgmentNecklace_counts_each_demonized_monster_once()
    {
        Hold("JudgmentNecklace");
        Give(monster, "SteelDemon 1, GiantDemon 1");

        During(TimeWindow.AfterDraw);

        // Two demon buffs on one monster still give 7, not 14.
        Assert.Equal("Illumination 7", BuffsOf(player));
    }

    [Theory]
    [InlineData(3, "SoloRing, petHoroom 5, petGolpi", 60, 103)]
    [InlineData(4, "SoloRing, DoubleBurnStove, RisingSweetPotato", 69, 100)]
    public void Relics_act_when_a_fight_is_won(int round, string relics, int health, int gold)
    {
        Hold(relics);
        Combat.Current!.Data.roundCounter = round;

        During(TimeWindow.CombatEnd);

        // Neither health nor gold is set here, so the expected values build on the fixture's own
        // start. From 50 health, the first row heals 10 and the second 19.
        Assert.Equal((health, gold), (player.Health, PlayerJourney.Gold));
    }
}
