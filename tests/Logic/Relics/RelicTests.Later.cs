/*
 * Exercises relics across hits, spell casts, orb draws and phases of a fight, and defines Counter
 * and LostByMonsters, which other tests of this class use as well. Tests equip relics with Hold,
 * act through Do, Cast or During, and compare the state left behind. Told puts a character's buffs
 * and shield into one text that is compared whole, so a wrong amount, a different order or an
 * extra buff fails the test.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

partial class RelicTests
{
    static int Counter(string relic) => Player.GetRelicValue(relic);

    /// <summary>
    /// Relies on the enemies starting with 100 health between them. Damage absorbed by shield is
    /// not counted, while writing an enemy's Health directly shifts the result.
    /// </summary>
    int LostByMonsters => 100 - Stage.Enemies.Sum(enemy => enemy.Health);

    /// <summary>
    /// The shield of 12 is gone after the first and third rows, so the missing Illumination in the
    /// third comes from the damage type and not from shield that is left.
    /// </summary>
    [Theory]
    [InlineData(Direct, 12, "Illumination 2", "Inattentive 2")]
    [InlineData(Direct, 4, "shield 8", "Inattentive 2")]
    [InlineData(Poison, 12, "", "")]
    public void Hits_are_answered_when_somebody_strikes(
        EDamageType type,
        int damage,
        string gained,
        string given
    )
    {
        Hold("LightArmor, MessyCloak");
        player.Shield = 12;

        Do(Attack(monster, damage, type, player));

        Assert.Equal((gained, given), (Told(player), Told(monster)));
    }

    [Fact]
    public void A_share_of_every_shield_strikes_but_not_that_of_others()
    {
        Hold("GuardersJudgement");

        Do(SelfShield(player, 9, EShieldType.Plain));
        Do(SelfShield(player, 4, EShieldType.Plain));
        Do(SelfShield(monster, 50, EShieldType.Plain));

        monster.Shield = 0;
        // The player's gains of 9 and 4 cost the monsters 1 health in total; the monster's own
        // gain of 50 adds nothing to that.
        Assert.Equal(1, LostByMonsters);
    }

    [Fact]
    public void A_bandage_helps_against_ten_thorns_of_a_fight()
    {
        Hold("CompressionBandage 9");

        for (int i = 0; i < 3; i++)
            Do(Attack(monster, 5, Reflect, player));

        Assert.Equal((50 - 3 * 5 + 1, 10), (player.Health, Counter("CompressionBandage")));
    }

    [Fact]
    public void Hits_weigh_more_until_a_red_spell_was_cast()
    {
        Hold("Counterweight");
        During(4, 4.01f);

        Cast("Shield");
        Cast("Fireball");
        // A Fireball deals 7, so the relic adds 4. The Shield cast before it did not use up the
        // bonus, and the Fireball that ends the bonus still profits from it.
        Assert.Equal(11, LostByMonsters);
        Cast("Fireball");

        Assert.Equal(11 + 7, LostByMonsters);
    }

    [Fact]
    public void Every_third_torn_spell_mends_one()
    {
        Hold("StringOfCycles 1");

        Do(SpellDestroy(player, ESpellSelectType.SPECIFIC, 0, 2, Book.Spells[..2]));

        // A negative Cooltime marks a destroyed spell. Two are destroyed, which takes the count
        // from 1 to 3; that resets it to 0 and brings one spell back.
        Assert.Equal(1, Book.Spells.Count(card => card.Cooltime < 0));
        Assert.Equal(0, Counter("StringOfCycles"));
    }

    [Fact]
    public void Dust_is_worth_something()
    {
        Hold("BurntImpurities, FrozenImpurities, MagnifyingGlass2 1");
        Give(player, "MagicPower 3");

        // SAction is written out to keep this action apart from the Draw helper that takes a
        // string of orbs.
        Do(SAction.Draw(player, 2, ETimeLimit.NOW, EElement.None));

        Assert.Equal(("MagicPower 3, LightSource 5, shield 2", 8), (Told(player), LostByMonsters));
        Assert.Equal(1, Counter("MagnifyingGlass2"));
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 0)]
    public void Coloured_orbs_that_the_player_drops_are_worth_shield(bool byEnemy, int shield)
    {
        Hold("IceBucket");
        Draw("rgb");

        Do(DropAll(player, byEnemy));

        // The three orbs together are worth 10 shield, not 10 each.
        Assert.Equal(shield, player.Shield);
    }

    [Fact]
    public void A_net_catches_what_the_hand_had_room_for()
    {
        Hold("ElementMesh 0");
        // Adds the difference to the current capacity, so the hand holds exactly 5 whatever it
        // held before. With two orbs drawn, three slots stay free.
        Do(AddDrawCapacity(player, 5 - Book.ElementCapacity, ETimeLimit.BATTLE));
        Draw("rb");

        During(5, 7);
        Assert.Equal(3, Counter("ElementMesh"));
        During(3.4f, 5);

        // The stored 3 pays for one orb at a price of 2, which leaves 1 and takes the hand from
        // two orbs to three.
        Assert.Equal((1, 3), (Counter("ElementMesh"), Hand.Length));
    }

    /// <summary>
    /// Wax that somebody gains lights the player's own at once, and each light counts.
    /// </summary>
    [Fact]
    public void Light_is_reflected_in_shards()
    {
        Hold("HornRimmedGlasses, PieceOfMirror, PieceOfGlass 1, PieceOfFlame 0");

        Do(SelfBuff(monster, EBuff.LightSource, 2));
        Assert.Equal("", Told(player));
        Do(SelfBuff(player, EBuff.LightSource, 4));
        Do(SelfBuff(monster, EBuff.LightSource, 2));

        // The player's gain of 4 gives Illumination 4 and drops LightSource to 3. The monster's
        // gain then gives 3 more and drops it to 2, hence Illumination 7. The first gain did
        // nothing because the player had no LightSource yet.
        Assert.Equal("LightSource 2, Illumination 7, Reflect 2", Told(player));
        Assert.Equal((0, 2), (Counter("PieceOfGlass"), Counter("PieceOfFlame")));
        Assert.Equal(
            2,
            Combat.Current!.EnemyCamp.Characters.Sum(enemy => enemy.GetBuff(EBuff.Wounded, 0))
        );
    }

    [Fact]
    public void A_hoop_of_feathers_glows_for_each_monster_with_mist_in_it()
    {
        Hold("JudgmentNecklace");
        Give(monster, "SteelDemon 1, GiantDemon 1");

        During(4, 4.01f);

        // The monster carries two demon buffs but counts once; counting buffs would double the 7.
        Assert.Equal("Illumination 7", Told(player));
    }

    [Theory]
    [InlineData(3, "SoloRing, petHoroom 5, petGolpi", 60, 103)]
    [InlineData(4, "SoloRing, DoubleBurnStove, RisingSweetPotato", 69, 100)]
    public void A_fight_is_won(int round, string relics, int health, int gold)
    {
        Hold(relics);
        // Sets the round directly instead of playing that many turns, so the relics see a fight
        // won in round 3 or 4.
        Combat.Current!.Data.roundCounter = round;

        During(7, 10);

        Assert.Equal((health, gold), (player.Health, PlayerJourney.Gold));
    }

    /// <summary>
    /// The player has 29 of 100 health. A fireball deals 7 for two orbs, a shield holds 5 for two.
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
    public void Relics_have_their_say_in_what_spells_do(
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
        // Written after Hold and before the cast, so that relics depending on low health see 29
        // when the spell resolves.
        player.Health = 29;
        Give(player, own);
        Give(monster, others);

        Cast(spell);

        // MagicPower 3 counts once per orb: 7 + 2 * 3 = 13, and likewise 5 + 2 * 3 = 11 shield.
        // Illumination 5 makes 7 into 12 and is used up, except that BlackoutCloth keeps 3 of it.
        Assert.Equal((damage, ownAfter), (LostByMonsters, Told(player)));
        // Joins the texts of all enemies without a separator, which also proves that the enemies
        // not hit gained nothing.
        Assert.Equal(othersAfter, string.Concat(Combat.Current!.EnemyCamp.Characters.Select(Told)));
    }

    /// <summary>
    /// The hit of 5 cannot use up a shield of 9, so the shield is still there when damage is
    /// reflected.
    /// </summary>
    [Theory]
    [InlineData("ReflectiveShield", "Reflect 2, MagicResist 3", "", 5)]
    [InlineData("IceThronRelicC", "Reflect 4", "shield 9", 4)]
    [InlineData("IceThronRelicD", "Reflect 4, shield 9", "", 8)]
    [InlineData("IceThronRelicD", "Reflect 4", "", 4)]
    public void Thorns_are_sharpened(string relic, string own, string others, int damage)
    {
        Hold(relic);
        Give(player, own);
        Give(monster, others);

        Do(Attack(monster, 5, Direct, player));

        Assert.Equal(damage, LostByMonsters);
    }

    [Fact]
    public void Chance_is_steered_to_the_weakest_and_hits_it_harder()
    {
        Hold("EngineeringSight, HandGrenade, PurpleFire");
        var weakest = Combat.Current!.EnemyCamp.Characters[1];
        weakest.Health = 20;

        Cast("Hammock");

        // Read from the enemy itself, because LostByMonsters would include the health removed when
        // it was set to 20.
        Assert.Equal(20 - 11, weakest.Health);
    }
}
