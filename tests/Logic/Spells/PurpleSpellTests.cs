using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EElementCont;
using static MorvellanLogic.SAction;

namespace Morvellan.Tests;

/// <summary>Tests the buffs that purple spells and difficulty options give.</summary>
public sealed class PurpleSpellTests : BuffFight
{
    /// <summary>Fills the draw pile.</summary>
    public PurpleSpellTests() => Do(ElementAdd(player, EElement.Red, 9, false, Unused));

    [Theory]
    [InlineData("HammockPlus 4", "HammockPlus 2", 52)]
    [InlineData("Hammock 0", "Hammock 0", 50)]
    [InlineData("FairyOfLight 1", "FairyOfLight 1, Illumination 6", 50)]
    [InlineData("FairyOfLight 1, Illumination 1", "FairyOfLight 1, Illumination 1", 50)]
    [InlineData("WaterExtraction 1, shield 1", "WaterExtraction 1, shield 1", 50)]
    [InlineData("ScaldPassiveB 1, shield 9", "ScaldPassiveB 1, shield 9", 49)]
    [InlineData("ExtinctionPassiveAPlus 0", "ExtinctionPassiveAPlus 3", 50)]
    [InlineData("Restriction 4", "Restriction 10", 50)]
    public void A_turn_begins(string before, string after, int health)
    {
        Give(player, before);

        TurnStart(player);

        Assert.Equal((after, health), (BuffsOf(player), player.Health));
    }

    [Theory]
    [InlineData("WristStrapPlus 3", "WristStrapPlus 3, MagicPower 2")]
    [InlineData("WristStrap 4", "WristStrap 4")]
    [InlineData("DrivingForce 4", "DrivingForce 4, MagicPower 4")]
    // Lamp adds LightSource, LightSource then gives Illumination, and Lightshift runs last.
    [InlineData(
        "Lamp 1, Lightshift 1, Illumination 3, LightSource 2",
        "Lamp 1, Lightshift 1, Illumination 4, LightSource 3, Regeneration 1"
    )]
    [InlineData("LightshiftPlus 1, Illumination 3", "LightshiftPlus 1, Illumination 3")]
    public void A_turn_ends(string before, string after)
    {
        Give(player, before);

        TurnEnd(player);

        Assert.Equal(after, BuffsOf(player));
    }

    [Theory]
    // The orbs of one cast can fill a counter more than once.
    [InlineData("RedSpiral 2", "Fireball", "RedSpiral 0", 7 + 4)]
    [InlineData("RedSpiralPlus 1", "BigFireball", "RedSpiralPlus 1", 20 + 20 + 4 + 4)]
    [InlineData("AttackPattern 2", "Shield", "AttackPattern 2, shield 5", 0)]
    [InlineData("AttackPattern 2", "Fireball", "AttackPattern 0, MagicPower 1", 7)]
    [InlineData(
        "YellowProtectiveFilm 1",
        "Illumination",
        "YellowProtectiveFilm 1, Illumination 10",
        0
    )]
    [InlineData("Prism 1", "Fireball", "Prism 2", 7)]
    [InlineData("PrismPlus 1", "Fireball", "PrismPlus 0", 7 + 7)]
    [InlineData("PrismPlus 1", "BigFireball", "PrismPlus 1", 20 + 20)]
    [InlineData("ShieldIgnorePassiveA 0", "MagicSpear", "ShieldIgnorePassiveA 3", 8 + 3)]
    [InlineData("ShieldIgnorePassiveAPlus 9", "MagicSpear", "ShieldIgnorePassiveAPlus 14", 8 + 9)]
    [InlineData("ShieldIgnorePassiveA 9", "Fireball", "ShieldIgnorePassiveA 9", 7)]
    [InlineData(
        "ScaldPassiveC 1, ScaldPassiveCPlus 1",
        "Fireball",
        "ScaldPassiveC 1, ScaldPassiveCPlus 1",
        7 + 5
    )]
    [InlineData("ExtinctionPassiveA 0", "Fireball", "ExtinctionPassiveA 0", 7)]
    // Destroying the card triggers Ruby's damage.
    [InlineData(
        "ExtinctionPassiveA 1, Ruby 1",
        "Fireball",
        "ExtinctionPassiveA 0, Ruby 1",
        7 + 7 + 10 + 10
    )]
    [InlineData("RisingPurpleTube 1", "Shield", "RisingPurpleTube 1, shield 9", 4)]
    [InlineData("DrivingForce 4", "Fireball", "DrivingForce 0", 7)]
    [InlineData("FrictionShock 3", "Fireball", "FrictionShock 0", 7 + 1)]
    [InlineData("FrictionShockPlus 2", "Fireball", "FrictionShockPlus 0", 7 + 2)]
    [InlineData("OverconsumptionPlus 0", "Shield", "OverconsumptionPlus 0, shield 5", 0)]
    public void A_spell_is_cast(string before, string spell, string after, int damage)
    {
        Give(player, before);

        Cast(spell);

        Assert.Equal((after, damage), (BuffsOf(player), Damage));
    }

    [Theory]
    [InlineData("BerserkerPassiveA 1", "Fireball", 48, 11)]
    [InlineData("BerserkerPassiveAPlus 1", "Fireball", 49, 11)]
    [InlineData("BerserkerPassiveA 1", "Shield", 50, 0)]
    public void Berserker_trades_health_for_red_spell_damage(
        string before,
        string spell,
        int health,
        int damage
    )
    {
        Give(player, before);

        Cast(spell);

        Assert.Equal((health, damage), (player.Health, Damage));
    }

    [Theory]
    // Neither form triggers on the stacks that the other one gave.
    [InlineData(
        "FirePowerPassiveA 1, FirePowerPassiveAPlus 1",
        "MagicPower 1",
        "FirePowerPassiveA 1, FirePowerPassiveAPlus 1, MagicPower 6"
    )]
    [InlineData(
        "MagicPower 3, FirePowerPassiveA 1",
        "MagicPower -1",
        "MagicPower 2, FirePowerPassiveA 1"
    )]
    [InlineData("IcePowerPassiveA 1", "MagicPower 1", "IcePowerPassiveA 1, MagicPower 1")]
    [InlineData(
        "HarmonyOfPowerPlus 1, LightSource 3",
        "MagicPower 2",
        "HarmonyOfPowerPlus 1, LightSource 5, MagicPower 2, Illumination 5"
    )]
    [InlineData("Inattentive 3", "Illumination 5", "Illumination 2")]
    public void A_power_is_gained(string before, string gain, string after)
    {
        Give(player, before);

        Give(player, gain);

        Assert.Equal(after, BuffsOf(player));
    }

    [Theory]
    [InlineData("AtmosphericHeating 1, MagicPower 3", "", Passive, 5, 5 + 2)]
    [InlineData("AtmosphericHeating 1, MagicPower 3", "", Direct, 5, 5 + 3)]
    [InlineData("PowerUp 30", "", Passive, 10, 13)]
    [InlineData("ScaldPassiveAPlus 1", "Wounded 3", Passive, 5, 5 + 6)]
    [InlineData("Inattentive 2", "", Direct, 5, 3)]
    [InlineData("Inattentive 2", "HeatAbsorptionPlus 0", Poison, 10, 4)]
    [InlineData("Inattentive 2", "ThickSkin 20, shield 10", Pierce, 25, 20)]
    public void Buffs_change_damage(
        string own,
        string theirs,
        EDamageType type,
        int value,
        int lost
    )
    {
        Give(player, own);
        if (theirs != "")
            Give(monster, theirs);

        Do(Attack(player, value, type, monster));

        Assert.Equal(lost, Damage);
    }

    [Fact]
    public void Thick_skin_wears_off_by_what_pierces_it()
    {
        Give(monster, "ThickSkin 9, shield 9");

        Do(Attack(player, 9, Direct, monster));
        Assert.Equal("ThickSkin 9", BuffsOf(monster));
        Do(Attack(player, 9, Pierce, monster));
        Assert.Equal("ThickSkin 7", BuffsOf(monster));
    }

    [Fact]
    public void Thorns_grow_and_shield_against_others_only()
    {
        Give(player, "IceThronPassiveBPlus 1, IceThronPassiveA 1, Reflect 4");

        Do(Attack(player, 1, Direct, player));
        Do(Attack(monster, 1, Passive, player));
        Assert.Equal("IceThronPassiveA 1, Reflect 4, IceThronPassiveBPlus 1", BuffsOf(player));
        Do(Attack(monster, 1, Direct, player));

        Assert.Equal(
            "IceThronPassiveA 1, Reflect 6, IceThronPassiveBPlus 1, shield 2",
            BuffsOf(player)
        );
    }

    [Theory]
    [InlineData("YellowCandy 7", "E", "YellowCandy 8", 51)]
    [InlineData("YellowCandyPlus 10", "E", "YellowCandyPlus 10", 50)]
    [InlineData("BlueCandy 1", "E", "BlueCandy 1, Armor 2", 50)]
    [InlineData("BlueCandy 1", "g", "BlueCandy 1", 50)]
    [InlineData("RecyclingBinPlus 1", "g", "RecyclingBinPlus 2", 50)]
    [InlineData("RecyclingBinPlus 2", "g", "RecyclingBinPlus 0", 50)]
    public void An_orb_is_drawn(string before, string orb, string after, int health)
    {
        Give(player, before);
        var drawn = orb == "E" ? SElement.Rainbow : SElement.grey;
        Do(ElementAdd(player, drawn.type, 1, drawn.reinforced, Unused));

        Finish(ActionManager.DrawFirst(1, drawn));

        Assert.Equal((after, health), (BuffsOf(player), player.Health));
        Assert.Equal(
            after.EndsWith("Plus 0") ? 3
                : orb == "E" ? 2
                : 1,
            Hand.Length
        );
    }

    [Fact]
    public void Finale_kills_weak_monsters_and_triggers_kill_hooks()
    {
        Give(player, "Finale 1, SoulHook 1, MoneySeizurePlus 1");
        monster.Health = 8;
        int gold = PlayerJourney.Gold;

        TurnEnd(player);

        var left = Assert.Single(Combat.Current!.EnemyCamp.Characters);
        Assert.NotEqual(monster, left);
        Assert.Equal(
            ("Finale 1, SoulHook 1, Regeneration 3", gold + 7),
            (BuffsOf(player), PlayerJourney.Gold)
        );
    }

    [Fact]
    public void Gold_is_only_spent_when_some_is_left_over()
    {
        Give(player, "GoldPassiveAPlus 1");
        PlayerJourney.Gold = 10;
        TurnStart(player);
        Assert.Equal((10, 0), (PlayerJourney.Gold, Hand.Length));

        PlayerJourney.Gold = 11;
        TurnStart(player);
        Assert.Equal((1, 3), (PlayerJourney.Gold, Hand.Length));
    }

    [Fact]
    public void Casting_with_no_Restriction_left_costs_maximum_health()
    {
        Give(player, "Restriction 1");

        Cast("Shield");
        Assert.Equal(("Restriction 0, shield 5", 100), (BuffsOf(player), player.HealthMax));
        Cast("Shield");
        Assert.Equal(("Restriction 0, shield 10", 99), (BuffsOf(player), player.HealthMax));
    }

    [Fact]
    public void Healing_strikes_and_shields()
    {
        Give(player, "RoarOfLife 1, ProtectionOfLifePlus 1");

        Do(SelfHeal(monster, 1));
        Do(SelfHeal(player, 1));

        Assert.Equal((6, 24), (Damage, player.Shield));
    }

    [Fact]
    public void SpaceExpansion_casts_a_purple_spell()
    {
        Give(player, "SpaceExpansion 1");
        Combat.Current!.Book.AddSpell("WaterExtraction_Reinforced", Used);

        TurnEnd(player);
        TurnEnd(player);

        Assert.Equal("SpaceExpansion 1, WaterExtractionPlus 1", BuffsOf(player));
    }

    [Fact]
    public void Buffs_react_to_planned_monster_actions()
    {
        Give(player, "HazardDetection 1, QuickResponse 1");
        MonsterActionCombat attack =
                new() { SubActions = [new() { SubActionType = MonsterSubAction.EType.Attack }] },
            guard =
                new() { SubActions = [new() { SubActionType = MonsterSubAction.EType.Shield }] };
        monster.monster!.SampledActions = [guard, attack];

        TurnStart(player);

        Assert.Equal((10, 2), (player.Shield, Hand.Length));
    }

    [Fact]
    public void Inattentive_given_to_others_charges_EnergyAccumulation()
    {
        Give(player, "EnergyAccumulationPlus 1");

        Do(Buff(monster, EBuff.Inattentive, 1, monster));
        Do(Buff(player, EBuff.Inattentive, 1, player));
        Assert.Equal("EnergyAccumulationPlus 1, Inattentive 1", BuffsOf(player));
        Do(Buff(player, EBuff.Inattentive, 1, monster));

        Assert.Equal(
            ("EnergyAccumulationPlus 0, Illumination 4", 1),
            (BuffsOf(player), Hand.Length)
        );
    }

    [Fact]
    public void Deathtrap_fires_only_if_the_fight_ends_in_its_round()
    {
        Give(player, "Deathtrap 3");
        Window(TimeWindow.CombatEnd, player);
        Assert.Equal(50, player.Health);

        CombatData.Instance!.roundCounter = 3;
        Window(TimeWindow.CombatEnd, player);
        Assert.Equal(10, player.Health);
    }

    /// <summary>The health that all monsters together have lost.</summary>
    static int Damage => Combat.Current!.EnemyCamp.Characters.Sum(one => one.LostHealth);
}
