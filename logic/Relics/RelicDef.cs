/*
 * Maps each relic name to a fixed number and back, so that saves can hold numbers while other code
 * works with names. The static constructor fills one two-way table from two word lists, in which a
 * name's number follows from its position. The lookups only read that table, and a miss yields
 * KEY_UNKNOWN or "None" instead of an exception.
 */
namespace MorvellanLogic;

/// <summary>The numeric keys of relics. Saves store them, so they must not change.</summary>
public static class RelicDef
{
    /// <summary>
    /// Must stay outside the numbers that the lists hand out, which end at 240; otherwise a miss
    /// would look like a real relic.
    /// </summary>
    public const int KEY_UNKNOWN = 9999;

    /// <summary>
    /// Initialised before the body of the static constructor runs, so Add can fill it there.
    /// </summary>
    public static readonly BiDictionary<string, int> keys = [];

    static RelicDef()
    {
        // Position decides the key: Potato gets 1 and PurpleConverter gets 104. Inserting,
        // removing or reordering a word shifts the keys after it and makes existing saves point at
        // other relics.
        Add(
            1,
            """
            Potato PoisonousMushroom Aegis LeatherJacket WaistBelt RelicDisplayBox
            SpellDisplayBox GoldenGoose Flyer PortableChair PickingTool Telescope
            ProtectionPendant LifeExtractor MeditationBell BrightAir BlackCloak DropJewelry
            FireJewelry FourLeafClover VIPMembershipCard BubbleGum RedCloak WhiteCloak
            BlackSkull SkeletonDoll ElementExtractor PurpleEarring 1+1=3 EnergeCore CathodeCore
            CirculatingCore PowerCore DolorousStatue RainbowMarble EnergeBank RainbowCane
            MagicMap EbonyCane CookedPotato BurntPotato ShiningPotato KakaoFruit LeatherBelt
            CanvasBelt MagicHand MerchantBadge SmallLight SmileMask EnchantedCoin
            EmergencyPotion Medication GatherSkin RedPouch BluePouch ElementBowl Branch Leaf
            RedElementBowl BlueElementBowl YellowElementBowl GoldenHeart GoldPouch DunningDoll
            LeatherGloves GlassGloves IceArmor MagnifyingGlass GoldenBell BlackoutCloth
            EvilSpiritFlower BluePinwheel YellowPinwheel MapleLeaf BellFlower SmallMarble
            ShinyInk SilverBracelet SmileBadge CookiePouch ConchShell GoldenChain
            HeavyProtection MoneyGun MagicStove DecompositionKit MedicinalHerb RedEyesMask
            BlueMouthMask MagicBomb Lever ShieldSaver PurpleLeaf PurpleFlower PurpleShield
            PurpleArmor PurpleFire PurpleHammer ShootingStar PurpleLight PurpleStem PurpleIce
            PurpleHand PurpleConverter
            """
        );
        // Starts at 106, so 105 belongs to no relic. A new name moves no existing key only if it
        // goes at the very end, after petBlody with 240.
        Add(
            106,
            """
            MediumWaistPocket LargeWaistPocket PurificationStoneStatue RedGinseng
            StarlightPurplePocket PurplePocket PurpleWand MagicTape ShieldIgnoreRelicA
            ShieldIgnoreRelicB ShieldIgnoreRelicC ShieldIgnoreRelicD IgniteRelicA IgniteRelicB
            ScaldRelicA ScaldRelicB ScaldRelicC FirePowerRelicA FirePowerRelicB IceThronRelicA
            IceThronRelicB IceThronRelicC IceThronRelicD WaterPowerRelicA IceArmorRelicA
            IceArmorRelicB CoolTimeRelicA CoolTimeRelicB CoolTimeRelicC CoolTimeRelicD
            GoldRelicA GoldRelicB GoldRelicC ExtinctionRelicA ExtinctionRelicB BerserkerRelicA
            BerserkerRelicB InattentiveA IceArmorRelicC NoneRelicA ScaldRelicD IgniteRelicC
            ShieldIgnoreRelicE WaterPowerRelicB IceArmorRelicD IceThronRelicE ExtinctionRelicC
            CoolTimeRelicE BerserkerRelicC MediumElementBowl SmallElementBowl BasicStatsPower
            BasicStatsResist BasicStatsHealth RoughSaw BurningNecklace Canteen SmallFirecracker
            MessyCloak BloodCurse SpreadArmor GuardersJudgement LightArmor WaterWheel BlackFlame
            ThickShield ThickArmor BlackProtectiveMeringue JumpingMarshmallow WitchSkullRing
            SpellTaxContract RelicTaxContract GoldTaxContract Symbiont RainbowStone
            RisingWaistBelt RisingSweetPotato RisingJacket RisingMushroom JudgmentNecklace
            HerbalPowder StatueOfShadow PaperOil GoldenCoinBank PurpleStoneStatue
            CompressionBandage StrongHeartRing RingOfPunishment GoldDetector Counterweight
            StringOfCycles FrogDoll FreeGiftVoucher PurifyingMask BurntImpurities CryingMask
            FlagOfVictory FrozenImpurities EngineeringSight DoubleBurnStove Shredder ElementMesh
            HandGrenade ElementPump IceBucket BlackFourLeafClover TreasureMap SoloRing
            RingOfTheKing InstantCamera PouchOfLife PullUpBand AnotherBook GlowingButterfly
            HornRimmedGlasses MagnifyingGlass2 LeatherFlux PieceOfMirror PieceOfGlass
            PieceOfFlame ReflectiveShield PhotonCapture petPopo petBalbal petChuruk petPunya
            petGolpi petRakchi petHarley petHoroom petAit petChocolo petPurling petCrimson
            petBlody
            """
        );
    }

    /// <summary>
    /// A miss is silent here, unlike in RequireKey, so a caller that cares has to compare the
    /// result with KEY_UNKNOWN.
    /// </summary>
    public static int GetKey(string key) =>
        keys.TryGetValue(key, out int number) ? number : KEY_UNKNOWN;

    /// <summary>
    /// Returns the key of a relic that a rule or a data file names. An unknown id is logged as an
    /// error.
    /// </summary>
    public static int RequireKey(string id)
    {
        if (keys.TryGetValue(id, out int key))
            return key;
        // The log entry is all that sets this miss apart from one in GetKey; the caller still gets
        // a number and carries on.
        MorvellanCoreUtil.LogError($"There is no relic \"{id}\".");
        return KEY_UNKNOWN;
    }

    /// <summary>
    /// Numbers without a relic, such as 0, 105 and KEY_UNKNOWN, give "None". An unknown name that
    /// is turned into a key and back therefore ends as "None".
    /// </summary>
    public static string GetKey(int key) => keys.TryGetValue(key, out var relic) ? relic : "None";

    public static bool Contains(string key) => keys.Contains(key);

    public static bool Contains(int key) => keys.Contains(key);

    /// <summary>
    /// Numbers the words consecutively, the first one with key itself. The counter is a by-value
    /// parameter, so one call doesn't continue another and their ranges must not overlap.
    /// </summary>
    static void Add(int key, string relics)
    {
        foreach (string relic in Catalogue.Words(relics))
            keys.Add(relic, key++);
    }
}
