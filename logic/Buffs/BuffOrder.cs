using static MorvellanLogic.EBuff;

namespace MorvellanLogic;

/// <summary>The order in which buffs are listed, whichever catalogue file defines them.</summary>
static class BuffOrder
{
    // csharpier-ignore
    static readonly EBuff[] kinds =
    [
        AbsoluteBarrier, Anger, Armor, BloodyShield, AbsorbDamage, Charging, Chemistry,
        Concentration, Confidence, Coward, Crazy, CuttlefishInk, Dirty, DoubleRed, Electricity,
        Endurance, Evasion, Explosion, Feed, Gamble, Godfather, Illumination, Immune, LightFriendly,
        LightHouse, LightSource, MagicPower, MagicResist, MasterOfRed, MasterOfBlue, MasterOfYellow,
        MasterOfPurple, MegaPhoenix, Mud, PoisonousRevenge, PowerIntegration, PowerOfCrowd,
        PowerOfPain, Protection, Reflect, Regeneration, Resurrection, Retain, Return, Rock,
        SideEffect, Shaking, ShieldByPoison, SnakesHouse, Spear, Supernova, Stardust, Stimulation,
        Stress, Tenacity, UnderGround, UltimateShield, Uncertainty, Blind, BrokenCircle, Cancer,
        Depressed, Drained, ElectricShock, Evaporation, Greed, Ground, HealingPower, Pain, Parasite,
        Piercing, Poisoned, PoisonTeeth, Procreation, Stun, Toxic, VoodooDoll, Vulnerable, Wounded,
        Hammock, YellowCandy, RedCandy, BlueCandy, RecyclingBin, FairyOfLight, RedSpiral,
        BlueSpiral, YellowSpiral, Finale, Transition, Ruby, Sapphire, TeddyKeyring, GoldenHandle,
        Lamp, AttackPattern, DefensePattern, BuffPattern, Lightshift, ToyHammer, ExtraPocket,
        WristStrap, SoulHook, YellowProtectiveFilm, TridentOfEvilSprits, Pulley, EyePatch, Prism,
        Inattentive, IceThronPassiveA, IceThronPassiveB, CoolTimePassiveA, CoolTimePassiveB,
        ShieldIgnorePassiveA, ShieldIgnorePassiveB, ScaldPassiveA, ScaldPassiveB, ScaldPassiveC,
        GoldPassiveA, FirePowerPassiveA, IcePowerPassiveA, ExtinctionPassiveA, BerserkerPassiveA,
        InfiniteRecovery, InattentivePassiveA, Demonized, WaterExtraction, MoneySeizure, RoarOfLife,
        Restriction, FrictionShock, RisingPurpleTube, GiantDemon, PiercingDemon, SteelDemon,
        FastBoss, HeatAbsorption, EnergyAccumulation, SpaceExpansion, HazardDetection,
        QuickResponse, Overconsumption, HarmonyOfPower, DrivingForce, PowerUp, Deathtrap, ThickSkin,
        ProtectionOfLife, AtmosphericHeating, AtmosphericCooling, ElementRed, ElementRedReinforced,
        ElementBlue, ElementBlueReinforced, ElementYellow, ElementYellowReinforced, ElementPurple,
        ElementPurpleReinforced, ElementGrey, ElementRainbow, Shield,
    ];

    /// <summary>The sort key of a buff. A buff that is not listed here comes last.</summary>
    public static int Of(SBuff buff) =>
        Array.IndexOf(kinds, buff.self) is >= 0 and var index ? index : kinds.Length;
}
