/*
 * Checks how relics respond when a character is hit, shielded or killed. A test equips relics with
 * Hold, where a number after a name sets that relic's stored value, and then runs actions through
 * Do. During plays a stretch of the fight for relics that wait for a later moment. Results are
 * read back from the shared game state: health, gold, relic values and BuffsOf, whose text lists
 * shield as well as buffs.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

// Relics that react to damage, shield and death.
partial class RelicTests
{
    [Fact]
    public void IceArmor_deals_half_the_lost_shield_before_the_next_draw()
    {
        Hold("IceArmor");
        foreach (int hit in (int[])[7, 4])
        {
            player.Shield = hit;
            Do(Attack(monster, hit, Direct, player));
        }
        // Half of 7 and half of 4 make 5.5, stored as 6, so the odd half point is rounded up.
        // Rounding down would store 5.
        Assert.Equal(6, Player.GetRelicValue("IceArmor"));

        During(TimeWindow.BeforeDraw);

        Assert.Equal(94, Stage.Enemies.Sum(enemy => enemy.Health));
        Assert.Equal(0, Player.GetRelicValue("IceArmor"));
    }

    [Theory]
    [InlineData(3, 25)]
    [InlineData(8, 6)]
    public void MedicinalHerb_heals_less_for_every_hit_taken(int hits, int health)
    {
        Hold("MedicinalHerb 1");
        // Hits cost 1 health each. Three take 24 to 21, so ending at 25 means 4 healed; eight take
        // 14 to 6, where nothing is healed.
        player.Health = 24 + (hits == 8 ? -10 : 0);
        During(TimeWindow.CombatStart);

        for (int i = 0; i < hits; i++)
            Do(Attack(monster, 1, Direct, player));
        During(new(Moment.CombatEnd, Moment.CombatOver));

        Assert.Equal(health, player.Health);
    }

    /// <summary>
    /// From 50 health, a hit of 25 leaves 27 for 2 gold, or 26 when there is only 1 gold to spend.
    /// The hit of 9 and the lethal hit of 50 cost no gold.
    /// </summary>
    [Theory]
    [InlineData(100, 9, 41, 100)]
    [InlineData(100, 25, 27, 98)]
    [InlineData(1, 25, 26, 99)]
    [InlineData(100, 50, 0, 100)]
    public void GoldenChain_spends_gold_to_reduce_damage_that_is_not_lethal(
        int gold,
        int damage,
        int health,
        int paid
    )
    {
        Hold("GoldenChain");
        PlayerJourney.Gold = gold;

        Do(Attack(monster, damage, Direct, player));

        Assert.Equal((health, gold == 1 ? 0 : paid), (player.Health, PlayerJourney.Gold));
    }

    [Fact]
    public void BerserkerRelicC_prevents_death_twice()
    {
        Hold("BerserkerRelicC");
        foreach (int left in (int[])[1, 0])
        {
            Do(Attack(monster, 999, Direct, player));
            Assert.Equal((20, "AbsoluteBarrier 1"), (player.Health, BuffsOf(player)));
            Assert.Equal(left, Player.GetRelicValue("BerserkerRelicC"));
            // Otherwise the AbsoluteBarrier from this rescue would still be on the player during
            // the next hit.
            player.ClearBuffs(false);
        }

        Do(Attack(monster, 999, Direct, player));

        Assert.True(player.IsDead);
    }

    [Fact]
    public void ShieldIgnoreRelicE_counts_a_limited_number_of_kills_per_fight()
    {
        Hold("ShieldIgnoreRelicE 5, IgniteRelicC");
        Player.SetFlag("ShieldIgnoreRelicE", 2);
        Give(monster, "Poisoned 9");
        // Looked up before the first kill, so that a change to Characters cannot alter which enemy
        // index 1 names.
        var other = Combat.Current!.EnemyCamp.Characters[1];

        Do(Attack(player, 999, Pierce | Poison, monster));
        Do(Attack(player, 999, Pierce, other));

        // With the flag preset to 2, two kills raise the value only once, from 5 to 6.
        Assert.Equal((6, 55), (Player.GetRelicValue("ShieldIgnoreRelicE"), player.Health));
    }

    /// <summary>
    /// Both hits of 12 use up the shield, yet only the Direct one gives Illumination. A Direct hit
    /// of 4 leaves shield 8 and gives none, but still makes the attacker Inattentive.
    /// </summary>
    [Theory]
    [InlineData(Direct, 12, "Illumination 2", "Inattentive 2")]
    [InlineData(Direct, 4, "shield 8", "Inattentive 2")]
    [InlineData(Poison, 12, "", "")]
    public void LightArmor_and_MessyCloak_react_only_to_direct_hits(
        EDamageType type,
        int damage,
        string gained,
        string given
    )
    {
        Hold("LightArmor, MessyCloak");
        player.Shield = 12;

        Do(Attack(monster, damage, type, player));

        Assert.Equal((gained, given), (BuffsOf(player), BuffsOf(monster)));
    }

    [Fact]
    public void GuardersJudgement_deals_a_share_of_only_the_players_shield_gains()
    {
        Hold("GuardersJudgement");

        Do(SelfShield(player, 9, EShieldType.Plain));
        Do(SelfShield(player, 4, EShieldType.Plain));
        Do(SelfShield(monster, 50, EShieldType.Plain));

        monster.Shield = 0;
        Assert.Equal(1, LostByMonsters);
    }

    [Fact]
    public void CompressionBandage_heals_for_ten_reflected_hits_per_fight()
    {
        Hold("CompressionBandage 9");

        for (int i = 0; i < 3; i++)
            Do(Attack(monster, 5, Reflect, player));

        // The stored 9 allows one more heal: the first hit raises it to 10 and restores 1 health,
        // and the other two restore nothing.
        Assert.Equal((50 - 3 * 5 + 1, 10), (player.Health, Counter("CompressionBandage")));
    }

    /// <summary>
    /// LostByMonsters ignores shield, so 4 in the IceThronRelicC row means the reflected damage
    /// went past shield 9. IceThronRelicD reaches 8 only while the player has shield.
    /// </summary>
    [Theory]
    [InlineData("ReflectiveShield", "Reflect 2, MagicResist 3", "", 5)]
    [InlineData("IceThronRelicC", "Reflect 4", "shield 9", 4)]
    [InlineData("IceThronRelicD", "Reflect 4, shield 9", "", 8)]
    [InlineData("IceThronRelicD", "Reflect 4", "", 4)]
    public void Relics_modify_Reflect_damage(string relic, string own, string others, int damage)
    {
        Hold(relic);
        Give(player, own);
        Give(monster, others);

        Do(Attack(monster, 5, Direct, player));

        Assert.Equal(damage, LostByMonsters);
    }
}
