using static MorvellanLogic.EOption;

namespace MorvellanLogic;

/// <summary>The tables of option types and points.</summary>
public static partial class DifficultyManager
{
    /// <summary>
    /// The options of each type by level. A difficulty draws only up to its own index; None marks a
    /// gap.
    /// </summary>
    public static readonly Dictionary<EOptionType, EOption[]> linkedOptions = new()
    {
        [EOptionType.Base] = [Base_Lv1, Base_Lv2, Base_Lv3, Base_Lv4],
        [EOptionType.MaxHealth] = [MaxHealth_Lv1, MaxHealth_Lv2, MaxHealth_Lv3, MaxHealth_Lv4],
        [EOptionType.Health] = [Health_Lv1, Health_Lv2, Health_Lv3, Health_Lv4],
        [EOptionType.LakeLowHeal] = [LakeLowHeal_Lv1, None, LakeLowHeal_Lv2, None],
        [EOptionType.LakeLowMaxHealth] = [LakeLowMaxHealth_Lv1, None, LakeLowMaxHealth_Lv2, None],
        [EOptionType.LakeHeavyFog_Lv1] = [LakeHeavyFog_Lv1, None, LakeHeavyFog_Lv2, None],
        [EOptionType.EliteEffectedDamage] = [EliteEffectedDamage_Lv1, None, None, None],
        [EOptionType.EliteEffectedRange] =
        [
            None,
            EliteEffectedRange_Lv1,
            None,
            EliteEffectedRange_Lv2,
        ],
        [EOptionType.RemoveFireball] = [None, RemoveFireball_Lv1, None, None],
        [EOptionType.RemoveMagicSpear] = [None, RemoveMagicSpear_Lv1, None, None],
        [EOptionType.RemoveShield] = [None, RemoveShield_Lv1, None, RemoveShield_Lv2],
        [EOptionType.WeakDraw] = [None, None, None, WeakDraw_Lv1],
        [EOptionType.GreyDeck] = [GreyDeck_Lv1, GreyDeck_Lv2, GreyDeck_Lv3, GreyDeck_Lv4],
        [EOptionType.GreyDeckTurn] = [None, None, GreyDeckTurn_Lv1, None],
        [EOptionType.EventDamge] = [None, EventDamge_Lv1, EventDamge_Lv2, EventDamge_Lv3],
        [EOptionType.FogDamage] = [FogDamage_Lv1, FogDamage_Lv2, FogDamage_Lv3, FogDamage_Lv4],
        [EOptionType.AngryBoss] = [None, None, None, AngryBoss_Lv1],
        [EOptionType.RedEnemy] = [RedEnemy_Lv1, RedEnemy_Lv2, RedEnemy_Lv3, RedEnemy_Lv4],
        [EOptionType.BlueEnemy] = [BlueEnemy_Lv1, BlueEnemy_Lv2, BlueEnemy_Lv3, BlueEnemy_Lv4],
        [EOptionType.ZombieEnemy] =
        [
            ZombieEnemy_Lv1,
            ZombieEnemy_Lv2,
            ZombieEnemy_Lv3,
            ZombieEnemy_Lv4,
        ],
        [EOptionType.ShopHighCostReinforce] =
        [
            ShopHighCostReinforce_Lv1,
            ShopHighCostReinforce_Lv2,
            ShopHighCostReinforce_Lv3,
            ShopHighCostReinforce_Lv4,
        ],
        [EOptionType.ShopHighCostDecompose] =
        [
            ShopHighCostDecompose_Lv1,
            ShopHighCostDecompose_Lv2,
            ShopHighCostDecompose_Lv3,
            ShopHighCostDecompose_Lv4,
        ],
        [EOptionType.ShopHighCostRelic] =
        [
            ShopHighCostRelic_Lv1,
            ShopHighCostRelic_Lv2,
            ShopHighCostRelic_Lv3,
            ShopHighCostRelic_Lv4,
        ],
        [EOptionType.RewardFewSpells] = [None, RewardFewSpells_Lv1, None, None],
        [EOptionType.RewardFewRelics] = [None, None, RewardFewRelics_Lv1, None],
        [EOptionType.GatewayBase] = [GatewayBase],
    };

    public static readonly Dictionary<EOption, EOptionType> optionTolinked = new()
    {
        [Base_Lv0] = EOptionType.Base,
    };

    /// <summary>The points of each option that a difficulty can draw.</summary>
    public static readonly Dictionary<EOption, int> optionList = new()
    {
        [Base_Lv0] = 0,
        [Base_Lv1] = 10,
        [Base_Lv2] = 20,
        [Base_Lv3] = 35,
        [Base_Lv4] = 50,
        [WeakDraw_Lv1] = 40,
        [EventDamge_Lv2] = 20,
        [EventDamge_Lv3] = 30,
    };

    /// <summary>The option type that each gateway level adds.</summary>
    public static readonly BiDictionary<int, EOptionType> gatewayOptions = [];

    /// <summary>
    /// The option type and saved keys of each gateway level. Levels between the last rows get
    /// placeholders.
    /// </summary>
    internal static readonly (int Level, EOptionType Type, int[] Keys)[] gateway =
    [
        (1, EOptionType.DemonizedEnemy, [66, 67]),
        (2, EOptionType.InitialShield, [70, 71]),
        (3, EOptionType.SurpriseAttack, [139, 140]),
        (4, EOptionType.AfterEffect, [81, 82]),
        (5, EOptionType.Dyspnea, [84, 85]),
        (6, EOptionType.Darkness, [90, 91]),
        (7, EOptionType.Illumination, [112, 113]),
        (8, EOptionType.Tropicalization, [102, 103]),
        (9, EOptionType.EtherRejection, [96, 172]),
        (10, EOptionType.BigBoss, [141, 142]),
        (11, EOptionType.Restriction, [98, 170]),
        (12, EOptionType.Reflect, [114, 115]),
        (13, EOptionType.MagicWeight, [110, 111]),
        (14, EOptionType.InitialArmor, [74, 75]),
        (15, EOptionType.TollFee, [108, 109]),
        (16, EOptionType.PollutedLake, [116, 117]),
        (17, EOptionType.Regeneration, [118, 119]),
        (18, EOptionType.ReinforceRejection, [121, 171]),
        (19, EOptionType.Stakeout, [77, 78]),
        (20, EOptionType.DurableBoss, [143, 144]),
        (21, EOptionType.Stardust, [122, 123]),
        (22, EOptionType.DenseFog, [132, 149]),
        (23, EOptionType.Ambush, [124, 125]),
        (24, EOptionType.AdmissionFee, [130, 147]),
        (25, EOptionType.ThickSkin, [145, 146]),
        (26, EOptionType.RelicRejection, [131, 148]),
        (27, EOptionType.CurseOfDeath, [133, 134]),
        (28, EOptionType.LossOfMuscle, [138, 151]),
        (29, EOptionType.ChronicFatigue, [137, 150]),
        (30, EOptionType.HealthyBoss, [152, 153]),
        (31, EOptionType.LostMemory, [135, 136]),
        (32, EOptionType.PokerFace, [154, 155]),
        (33, EOptionType.AirPollution, [156, 157]),
        (34, EOptionType.PressureOfBoss, [158, 159]),
        (35, EOptionType.MistreatedIncident, [160, 161]),
        (36, EOptionType.Morvellan, [162, 163]),
        (37, EOptionType.PressureOfStrength, [164, 165]),
        (38, EOptionType.ShieldLeakage, [166, 167]),
        (39, EOptionType.Hazmat, [168, 169]),
        (40, EOptionType.FastBoss, [173, 174]),
        (41, EOptionType.LimitedEdition, [176, 177]),
        (42, EOptionType.Shackles, [178, 179]),
        (43, EOptionType.PocketWithHole, [180, 181]),
        (44, EOptionType.RippedPaper, [182, 183]),
        (45, EOptionType.Weaken, [184, 185]),
        (46, EOptionType.Overconsumption, [186, 187]),
        (47, EOptionType.Electricity, [188, 189]),
        (48, EOptionType.Stress, [190, 191]),
        (49, EOptionType.Anger, [192, 193]),
        (50, EOptionType.SteelBoss, [194, 195]),
        (55, EOptionType.MemoryConfusion, [196]),
        (60, EOptionType.Blackout, [197]),
        (65, EOptionType.Secrecy, [198]),
        (70, EOptionType.Deathtrap, [199]),
        (75, EOptionType.Headhunt, [200]),
        (80, EOptionType.RealizationOfPower, [201]),
        (85, EOptionType.Waiter, [202]),
        (90, EOptionType.BalancedResult, [203]),
        (95, EOptionType.SenseOfObligation, [204]),
        (100, EOptionType.TheFirstCycle, [205]),
    ];

    static DifficultyManager()
    {
        foreach (var options in linkedOptions.Values)
            for (int place = 0; place < options.Length; place++)
                if (options[place] is not (None or GatewayBase))
                    optionList.TryAdd(options[place], 5 * (place + 1));

        var option = DemonizedEnemy_Lv1;
        for (var type = EOptionType.DemonizedEnemy; type < EOptionType.END_; type++)
            linkedOptions[type] =
                type < EOptionType.MemoryConfusion ? [option++, option++] : [option++];

        foreach (var (type, options) in linkedOptions)
        foreach (var linked in options)
            if (linked != None)
                optionTolinked.Add(linked, type);

        foreach (var (level, type, _) in gateway)
            gatewayOptions.Add(level, type);
        for (var type = EOptionType.Penalty51; type < EOptionType.END_; type++)
            gatewayOptions.Add(PlaceholderLevel(type - EOptionType.Penalty51), type);
    }

    /// <summary>
    /// Every fifth level from 55 on has a penalty of its own, the others a placeholder.
    /// </summary>
    internal static int PlaceholderLevel(int place) => 51 + place / 4 * 5 + place % 4;
}
