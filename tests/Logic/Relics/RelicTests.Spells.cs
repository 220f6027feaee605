/*
 * Checks relics that count casts, change what a spell does, or answer orbs and buffs being gained,
 * cooled, drawn or dropped. Most tests equip relics with Hold and then use Cast for a whole spell
 * or Do for a single action. Relic counts, the hand, enemy health and the text of BuffsOf are
 * compared afterwards. One relic's effect can set off another, so several tests hold a group of
 * relics and check only the combined outcome.
 */
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

// Relics that react to spells, orbs and buffs.
partial class RelicTests
{
    /// <summary>
    /// The fourth Shield resets BluePinwheel to 0 and draws an orb. A Fireball in between neither
    /// counts nor interrupts the series, so the second row still gets there.
    /// </summary>
    [Theory]
    [InlineData("BluePinwheel", "Shield, Shield, Shield, Fireball", 3, 0)]
    [InlineData("BluePinwheel", "Shield, Shield, Fireball, Shield, Shield", 0, 1)]
    [InlineData(
        "BluePinwheel, YellowPinwheel, ElementExtractor",
        "Shield, Shield, Shield, Shield",
        0,
        2
    )]
    [InlineData("PurpleEarring", "Hammock, Shield", 1, 1)]
    [InlineData("Lever", "Shield, Fireball, Shield", 2, 0)]
    [InlineData("SkeletonDoll", "PainfulAttack, Fireball", 1, 1)]
    public void Relics_count_casts_and_draw_orbs(
        string relics,
        string spells,
        int counted,
        int drawn
    )
    {
        Hold(relics);

        foreach (string spell in spells.Split(", "))
            Cast(spell);

        // Only the first relic's value is read, so the one whose count matters must come first in
        // the list. Hand.Length equals the orbs drawn only if casting leaves no orbs behind.
        Assert.Equal((counted, drawn), (Relic.Held()[0].value, Hand.Length));
    }

    /// <summary>
    /// A Shield cast gives 5 shield by itself, so the rows that expect only "shield 5" show that
    /// their relics stay silent. The row with shield 6 has 1 on top.
    /// </summary>
    [Theory]
    [InlineData("PurpleLeaf, PurpleArmor", "Hammock", "MagicPower 1, Armor 2")]
    [InlineData("PurpleLeaf, PurpleShield", "Shield", "shield 5")]
    [InlineData("FirePowerRelicA", "MagicSpear", "")]
    [InlineData("FirePowerRelicA", "MultipleAttack", "MagicPower 1")]
    [InlineData("IceArmorRelicB, IceArmorRelicC", "Fireball", "Armor 1, shield 1")]
    [InlineData("IceThronRelicE, IceArmorRelicB", "Shield", "Reflect 1, Armor 1, shield 6")]
    [InlineData("GlowingButterfly, petPunya", "Shield", "shield 5")]
    [InlineData("petPunya, PhotonCapture", "Hammock", "Illumination 2")]
    public void Relics_give_buffs_for_casts(string relics, string spell, string buffs)
    {
        Hold(relics);

        Cast(spell);

        // Removes the buff that the Hammock spell itself leaves, so that only the relics' share is
        // compared. The pattern includes the separator and therefore matches only when another
        // entry follows.
        Assert.Equal(buffs, BuffsOf(player).Replace("Hammock 8, ", ""));
    }

    [Theory]
    // IgniteRelicA needs a hit of at least 15; ScaldRelicC needs a spell that hits repeatedly.
    [InlineData("IgniteRelicA, ScaldRelicC", "Fireball", "")]
    [InlineData("IgniteRelicA, ScaldRelicC", "BigFireball", "Poisoned 1")]
    [InlineData("IgniteRelicA, ScaldRelicC", "MultipleAttack", "Wounded 3")]
    [InlineData("ScaldRelicB", "IgniteAttackA", "Poisoned 4, Wounded 1")]
    public void Relics_add_debuffs_to_hits(string relics, string spell, string left)
    {
        Hold(relics);

        Cast(spell);

        Assert.Equal(left, BuffsOf(monster));
    }

    [Fact]
    public void Cooling_spells_gives_Illumination_orbs_and_damage()
    {
        Hold("CoolTimeRelicB, CoolTimeRelicC 1, CoolTimeRelicD");
        // The different cooltimes matter: a single step would bring only the first spell to 0 and
        // leave the others still cooling.
        var cards = Book.Spells;
        (cards[0].Cooltime, cards[1].Cooltime, cards[2].Cooltime) = (1, 2, 5);

        Do(Cooling(player, ESpellSelectType.SPECIFIC, 0, 2, 1, cards).SetCaster(player));

        Assert.Equal(("Illumination 5", 1), (BuffsOf(player), Hand.Length));
        Assert.Equal(1, Player.GetRelicValue("CoolTimeRelicC"));
        // Two lots of 6 damage, summed over the enemies so that it does not matter which of them
        // was hit.
        Assert.Equal(100 - 2 * 6, Stage.Enemies.Sum(enemy => enemy.Health));
    }

    [Fact]
    public void Counterweight_adds_damage_until_a_red_spell_is_cast()
    {
        Hold("Counterweight");
        // The bonus is tied to this moment of the turn, so it must be played before the first
        // cast.
        During(TimeWindow.AfterDraw);

        Cast("Shield");
        Cast("Fireball");
        // Shield is cast first to show that it does not end the bonus: the first Fireball still
        // deals 7 + 4, and only the second falls back to 7.
        Assert.Equal(11, LostByMonsters);
        Cast("Fireball");

        Assert.Equal(11 + 7, LostByMonsters);
    }

    [Fact]
    public void StringOfCycles_revives_a_spell_for_every_third_one_destroyed()
    {
        Hold("StringOfCycles 1");

        Do(SpellDestroy(player, ESpellSelectType.SPECIFIC, 0, 2, Book.Spells[..2]));

        // Starting at 1, the second destruction is the third counted. It resets the count and
        // revives one spell, which leaves one of the two with a negative Cooltime.
        Assert.Equal(1, Book.Spells.Count(card => card.Cooltime < 0));
        Assert.Equal(0, Counter("StringOfCycles"));
    }

    [Fact]
    public void Drawn_grey_orbs_give_damage_shield_and_LightSource()
    {
        Hold("BurntImpurities, FrozenImpurities, MagnifyingGlass2 1");
        Give(player, "MagicPower 3");

        Do(SAction.Draw(player, 2, ETimeLimit.NOW, EElement.None));

        // Two grey orbs bring 2 shield and 8 damage, or 1 and 4 for each orb.
        Assert.Equal(
            ("MagicPower 3, LightSource 5, shield 2", 8),
            (BuffsOf(player), LostByMonsters)
        );
        // The count starts at 1 and is 1 again after two orbs, so it has turned over once on the
        // way.
        Assert.Equal(1, Counter("MagnifyingGlass2"));
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 0)]
    public void IceBucket_gives_shield_for_coloured_orbs_that_the_player_drops(
        bool byEnemy,
        int shield
    )
    {
        Hold("IceBucket");
        Draw("rgb");

        // The same orbs are dropped in both rows; only the byEnemy argument decides whether the
        // relic pays.
        Do(DropAll(player, byEnemy));

        Assert.Equal(shield, player.Shield);
    }

    /// <summary>
    /// Any character's gain of LightSource triggers the player's LightSource, and the other relics
    /// count each resulting gain of Illumination.
    /// </summary>
    [Fact]
    public void Relics_that_react_to_buff_gains_trigger_each_other()
    {
        Hold("HornRimmedGlasses, PieceOfMirror, PieceOfGlass 1, PieceOfFlame 0");

        Do(SelfBuff(monster, EBuff.LightSource, 2));
        // Without LightSource of their own the player gains nothing here, and no relic count
        // moves.
        Assert.Equal("", BuffsOf(player));
        Do(SelfBuff(player, EBuff.LightSource, 4));
        Do(SelfBuff(monster, EBuff.LightSource, 2));

        Assert.Equal("LightSource 2, Illumination 7, Reflect 2", BuffsOf(player));
        // Illumination is gained twice, by 4 and by 3. PieceOfFlame therefore goes from 0 to 2,
        // while PieceOfGlass passes its limit and goes from 1 to 0.
        Assert.Equal((0, 2), (Counter("PieceOfGlass"), Counter("PieceOfFlame")));
        Assert.Equal(
            2,
            Combat.Current!.EnemyCamp.Characters.Sum(enemy => enemy.GetBuff(EBuff.Wounded, 0))
        );
    }

    /// <summary>
    /// The player has 29 of 100 health. Fireball deals 7 damage and Shield gives 5 shield, each for
    /// two orbs.
    /// </summary>
    [Theory]
    [InlineData("BlackSkull, AnotherBook", "", "", "Fireball", 14, "", "")]
    [InlineData("FirePowerRelicB", "MagicPower 3", "", "Fireball", 13, "MagicPower 3", "")]
    [InlineData("ShieldIgnoreRelicA", "Piercing 1", "", "Fireball", 11, "", "")]
    [InlineData("ShieldIgnoreRelicA", "Piercing 1", "shield 5", "Fireball", 7, "", "shield 5")]
    [InlineData("ShieldIgnoreRelicD", "Piercing 1", "shield 5", "Fireball", 9, "", "shield 5")]
    [InlineData("BlackoutCloth", "Illumination 5", "", "Fireball", 12, "Illumination 3", "")]
    [InlineData("InattentiveA", "Illumination 5", "", "Fireball", 12, "", "Inattentive 2")]
    [InlineData("SpreadArmor", "MagicResist 3", "", "Shield", 0, "MagicResist 3, shield 11", "")]
    [InlineData("BlackFlame", "", "Armor 3", "IgniteAttackA", 12, "", "Poisoned 4")]
    [InlineData("RoughSaw, ScaldRelicB", "", "", "IgniteAttackA", 12, "", "Poisoned 4, Wounded 2")]
    public void Relics_modify_the_effects_of_spells(
        string relics,
        string own,
        string others,
        string spell,
        int damage,
        string ownAfter,
        string othersAfter
    )
    {
        Hold(relics);
        player.Health = 29;
        Give(player, own);
        Give(monster, others);

        Cast(spell);

        // Piercing 1 is spent by the cast. Under ShieldIgnoreRelicA a Fireball deals 11 to a bare
        // enemy but 7 to one with shield, and that shield stays at 5 because the damage goes past
        // it. ShieldIgnoreRelicD raises the shielded case to 9.
        Assert.Equal((damage, ownAfter), (LostByMonsters, BuffsOf(player)));
        // BlackFlame's target ends without its Armor 3, as the expected text lists only Poisoned
        // 4. Texts are joined without a separator, so an unexpected buff on a second enemy fails
        // the test too.
        Assert.Equal(
            othersAfter,
            string.Concat(Combat.Current!.EnemyCamp.Characters.Select(BuffsOf))
        );
    }

    [Fact]
    public void Relics_aim_random_attacks_at_the_weakest_enemy_and_add_damage()
    {
        Hold("EngineeringSight, HandGrenade, PurpleFire");
        var weakest = Combat.Current!.EnemyCamp.Characters[1];
        weakest.Health = 20;

        Cast("Hammock");

        // Expects all 11 damage on the enemy set to 20. A hit that strayed to another enemy would
        // leave this one with more health.
        Assert.Equal(20 - 11, weakest.Health);
    }
}
