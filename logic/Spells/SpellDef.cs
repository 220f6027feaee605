/*
 * Gives spell names fixed numbers and translates in both directions through one two-way map. The
 * static constructor fills the map from word lists: pairs at 1 to 152 and 159 to 364, single snack
 * keys at 365 to 398, and pairs again at 399 to 426. AddKey can register more at run time. Lookups
 * that find nothing return KEY_UNKNOWN or SSpellInfo.NoName, so callers have to check for these
 * values.
 */
namespace MorvellanLogic;

/// <summary>
/// The keys under which saves and lists store spells. A base spell has an odd key and its
/// reinforced form the next one. Keys follow from the order of the names below and must never
/// change.
/// </summary>
public static class SpellDef
{
    /// <summary>
    /// Lies far above the listed keys, which end at 426. It must not be registered as a real key,
    /// or an unknown name could no longer be told from that spell.
    /// </summary>
    public const int KEY_UNKNOWN = 9999;

    /// <summary>
    /// The initializer runs before the body of the static constructor, so the map exists when the
    /// first names are added.
    /// </summary>
    public static readonly BiDictionary<string, int> keys = [];

    static SpellDef()
    {
        // These 76 names take keys 1 to 152; IceBall, the 53rd, gets 105 and its reinforced form
        // 106. A name inserted in the middle would shift each later key by two. Keys 153 to 158
        // are free, room for three more names at the end.
        AddPairs(
            1,
            """
            Fireball MagicSpear Shield MultipleAttack BigFireball AtomicBomb SpearofLonginus
            AbsorbAttack BreakAttack GrowingFlame AttackAndDraw PredatoryAttack PainfulAttack
            BloodyAttack Armor ShieldAmplification Barricade AbsoluteBarrier Reflect Endurance
            Prepare EmergencyShield FrozenShield PainfulShield BloodyShield Illumination Heal
            DoubleRed RedIllumination BlueIllumination Revive Cooltime PiercingPower RedFork
            OneTwoShot LastShot LightShot ShadowShot DoubleBlade ClonedShield GrandShield
            BuildingBase ShieldOfLight Refreshment ReflectedLight Reinforce LightSource
            AttackResponse DefenseResponse BlueLight PureAttack PureShield IceBall EnergeShield
            ShieldExplosion ShadowCleavage ShadowSlash RegressionShield MagicMirror Retain
            SummonRedPapers SummonBluePapers ReleaseBlind Incineration RainbowHit FullLightArmor
            MoonLight PurpleAttack PurpleShield PurpleIllumination Hammock RedCandy BlueCandy
            YellowCandy RecyclingBin FairyOfLight
            """
        );
        // These 103 names end at 364, directly before the snacks, so one more name here would run
        // into key 365.
        AddPairs(
            159,
            """
            RedSpiral BlueSpiral YellowSpiral Finale Transition Ruby Sapphire TeddyKeyring
            GoldenHandle Lamp AttackPattern DefensePattern BuffPattern Lightshift ToyHammer
            ExtraPocket ElementalArmor RedCircle WristStrap SoulHook YellowProtectiveFilm
            TridentOfEvilSprits Pulley EyePatch Prism FirePowerAttackA FirePowerAttackB
            IgniteAttackA IgniteAttackB IgniteAttackC IgniteAttackD IgniteAttackE IgniteAttackF
            IgniteAttackG ScaldAttackA ScaldAttackB ScaldAttackC ScaldAttackD ScaldAttackE
            ScaldAttackF IceThronAttackA CoolTimeAttackA ShieldIgnoreAttackA ShieldIgnoreAttackB
            ShieldIgnoreAttackC NoneAttackA GoldAttackA ExtinctionAttackA ExtinctionAttackB
            BerserkerAttackA BerserkerAttackB InattentiveAttackA IceThronDefenseA
            IceThronDefenseB CoolTimeDefenseA WaterPowerDefenseA WaterPowerDefenseB
            WaterPowerDefenseC WaterPowerDefenseD IceArmorDefenseA IceArmorDefenseB GoldDefenseA
            ExtinctionDefenseA IceThronBuffA CoolTimeBuffA GoldBuffA FirePowerBuffA
            FirePowerBuffB WaterPowerBuffA ExtinctionBuffA InattentiveBuffB InattentiveBuffC
            IceThronPassiveA IceThronPassiveB CoolTimePassiveA CoolTimePassiveB
            ShieldIgnorePassiveA ShieldIgnorePassiveB ScaldPassiveA ScaldPassiveB ScaldPassiveC
            GoldPassiveA FirePowerPassiveA IcePowerPassiveA ExtinctionPassiveA BerserkerPassiveA
            DefaultScaldAttack InattentivePassiveA ShieldIgnoreAttackD IceThronDefenseC
            InattentiveBuffD BerserkerAttackC CoolTimeDefenseB GoldBuffB IceWall MoneyAttack
            MoneyDefense MoneyIllumination FirstAid WaterExtraction MoneySeizure RoarOfLife
            FrictionShock
            """
        );
        // These 14 names end at 426. No list follows, so new pairs can be appended here without
        // moving an existing key.
        AddPairs(
            399,
            """
            RisingFire RisingShield RisingLight RisingPurpleTube PowerUp BlindedDefense
            CrossCounter HarmonyOfPower DrivingForce TranscendentMeditation RestorationOfLight
            ProtectionOfLife AtmosphericHeating AtmosphericCooling
            """
        );
        // The 34 snacks fill 365 to 398 exactly; another one would collide with RisingFire at 399.
        int snack = 365;
        // Snacks take one key each and get no reinforced entry, so odd and even say nothing about
        // a key in this range.
        foreach (
            string name in Catalogue.Words(
                """
                HealJelly_Spell RandomStarCandy_Spell GoldJelly_Spell RunawayJelly_Spell
                StrikeCandy_Spell SlashCandy_spell RagingCandy_spell PenetratingCandy_spell
                ShieldCookie_spell RetainCookie_spell ArmorCookie_spell ReflectCookie_spell
                AbsoluteBarrierCookie_spell RegenerationCandy_spell LightSourceCandy_spell
                PiercingCandy_spell MagicPowerCandy_spell MagicResistCandy_spell
                IlluminationCandy_spell InattentiveCandy_spell FlameCandy_spell
                WoundedCandy_spell DrawChocoball_spell EtherChocoball_spell
                IncinerationChocoball_spell EnhanceSpellCookie_spell CooltimeCookie_spell
                ReviveCookie_spell ReleaseBlindCookie_spell RedSpellCookie_spell
                BlueSpellCookie_spell YellowSpellCookie_spell PurpleSpellCookie_spell
                RainbowSpellCookie_spell
                """
            )
        )
            keys.Add(name, snack++);
    }

    public static int GetKey(string name) => keys.TryGetValue(name, out int id) ? id : KEY_UNKNOWN;

    /// <summary>
    /// A key in a gap, such as 153, gives NoName.
    /// </summary>
    public static string GetKey(int id) =>
        keys.TryGetValue(id, out string? name) ? name : SSpellInfo.NoName;

    /// <summary>
    /// Reinforced names are found as well, since they have entries of their own.
    /// </summary>
    public static bool Contains(string name) => keys.Contains(name);

    public static bool Contains(int id) => keys.Contains(id);

    /// <summary>Registers a key, unless the name or the key is already taken.</summary>
    public static void AddKey(string name, int id)
    {
        // Both sides are checked because the map must stay one to one; if either is taken, the
        // call changes nothing and reports nothing.
        if (!Contains(name) && !Contains(id))
            keys.Add(name, id);
    }

    /// <summary>
    /// The first key must be odd to keep base spells on odd keys. A list of n names uses 2n keys.
    /// </summary>
    static void AddPairs(int id, string names)
    {
        foreach (string name in Catalogue.Words(names))
        {
            keys.Add(name, id++);
            // Directly follows the base name, so the reinforced key is the base key plus one:
            // MagicSpear has 3, its reinforced form 4.
            keys.Add(name + SSpellInfo.Reinforced, id++);
        }
    }
}
