using SkiaSharp;
using static MorvellanEngine.ColourMath;
using static MorvellanLogic.EOption;

namespace MorvellanLogic;

/// <summary>Draws difficulty options and computes their effect on monsters.</summary>
public static partial class DifficultyManager
{
    const float DifficultyConstantLv0 = -.4f,
        DifficultyConstantLv1 = .35f,
        DifficultyConstantLv2 = .8f,
        DifficultyConstantLv3 = 1.35f,
        DifficultyConstantLv4 = 2f;

    /// <summary>The hardships of later gateway levels stay as they are, also after a win.</summary>
    const int LastChangeableLevel = 50;

    /// <summary>The text colour of each difficulty level.</summary>
    public static readonly SKColor[] DifficultyColors =
    [
        Rgb(0xffffff),
        Rgb(0xfcfce3),
        Rgb(0xffe685),
        Rgb(0xfa705e),
        Rgb(0xcf91ff),
        Rgb(0x87ffe3),
        Rgb(0xffffff),
    ];

    /// <summary>Scales the difficulty rate in each act.</summary>
    static readonly float[] actRates = [.8f, .85f, .9f, .95f, 1];

    public static DifficultyData Init(int difficulty, int gatewayLevel)
    {
        var data = new DifficultyData { Difficulty = difficulty, Gateway = gatewayLevel };
        if (difficulty >= 0)
            foreach (var option in DrawOptions(difficulty))
                data.AddOption(option);
        return data;
    }

    /// <summary>
    /// Draws the options of a difficulty. The result is saved, so the run's generator is not used.
    /// </summary>
    public static List<EOption> DrawOptions(int difficulty)
    {
        if (difficulty is < 0 or > 6)
            MorvellanCoreUtil.LogError($"Wrong Difficulty: {difficulty}");
        if (difficulty is < 2 or > 6)
            return difficulty == 0 ? [Base_Lv0] : [];

        int top = Math.Min(difficulty - 2, 3);
        var places = HardestPlaces(top);
        ReduceTo(TotalPoints(difficulty) - Points(EOptionType.Base, top), places);
        places[EOptionType.Base] = top;
        return [.. places.Select(entry => linkedOptions[entry.Key][entry.Value])];
    }

    /// <summary>What the options of a difficulty are worth together.</summary>
    static int TotalPoints(int difficulty) =>
        difficulty switch
        {
            2 => 30,
            3 => 70,
            4 => 120,
            5 => 180,
            _ => 170,
        };

    /// <summary>
    /// The place of the hardest option of each type, up to the given place. Types without one are
    /// left out.
    /// </summary>
    static SortedDictionary<EOptionType, int> HardestPlaces(int top)
    {
        var places = new SortedDictionary<EOptionType, int>();
        for (var type = EOptionType.MaxHealth; type < EOptionType.GatewayBase; type++)
            if (
                type
                    is not (
                        EOptionType.RemoveFireball
                        or EOptionType.RemoveMagicSpear
                        or EOptionType.RemoveShield
                    )
                && Array.FindLastIndex(linkedOptions[type], top, o => o != None)
                    is var place
                        and >= 0
            )
                places[type] = place;
        return places;
    }

    /// <summary>
    /// Lowers and removes options at random until they are worth no more than the aim, or none can
    /// be lowered any further.
    /// </summary>
    static void ReduceTo(int aim, SortedDictionary<EOptionType, int> places)
    {
        int passes = 0,
            sum = places.Sum(entry => Points(entry.Key, entry.Value));
        var candidates = places.Keys.ToList();
        for (; sum > aim && candidates.Count > 0; passes++)
        {
            var type = MorvellanCoreUtil.Random(candidates);
            int points = Points(type, places[type]);
            var lower = aim * 2.5f > sum ? LowerPlaces(type, places[type], sum - aim) : [];
            if (lower.Count == 0 && sum - points < aim)
            {
                candidates.Remove(type);
                continue;
            }
            sum -= points;
            int choice = MorvellanCoreUtil.RandomRange(-1, lower.Count);
            if (choice < 0)
            {
                candidates.Remove(type);
                places.Remove(type);
                continue;
            }
            places[type] = lower[choice];
            sum += Points(type, lower[choice]);
        }
        MorvellanCoreUtil.Log($"LoopCount: {passes}, AimPoint : {aim}, CurrPoint : {sum}");
    }

    /// <summary>
    /// The indices, descending from the given one, until an option's points are above the excess.
    /// </summary>
    static List<int> LowerPlaces(EOptionType type, int from, int excess)
    {
        var places = new List<int>();
        for (int place = from; place >= 0; place--)
        {
            if (linkedOptions[type][place] == None)
                continue;
            if (Points(type, place) > excess)
                break;
            places.Add(place);
        }
        return places;
    }

    static int Points(EOptionType type, int place) => optionList[linkedOptions[type][place]];

    /// <summary>
    /// The fraction by which the numbers of monsters and events grow in this run.
    /// </summary>
    public static float GetDifficultyRate(EOption baseLevel, bool useAdjustingByAct)
    {
        int act = PlayerJourney.Act;
        if (act >= 0 && baseLevel is None or Base_Lv0 && TileLoop.GetCurrentLocation() == "1-1")
            return ClientData.RemoteSettings.EasyModeFirstStageRate;
        return baseLevel switch
        {
            Base_Lv0 => DifficultyConstantLv0,
            Base_Lv1 => ByAct(DifficultyConstantLv1),
            Base_Lv2 => ByAct(DifficultyConstantLv2),
            Base_Lv3 => ByAct(DifficultyConstantLv3),
            Base_Lv4 => ByAct(
                Math.Max(0, Player.GetGatewayLevel()) * ((act + 1) * .003f) + DifficultyConstantLv4
            ),
            None when act >= 0 => ClientData.RemoteSettings.EasyModeActRate[act],
            _ => 0,
        };

        float ByAct(float rate) => useAdjustingByAct ? GetDifficultyActionRateByAct() * rate : rate;
    }

    public static float GetDifficultyActionRateByAct()
    {
        int act = PlayerJourney.Act;
        if (act >= 0 && act < actRates.Length)
            return actRates[act];
        MorvellanCoreUtil.Log($"WrongActData: {act}(Maybe in Prologue Mode?");
        return 1;
    }

    public static string GetDifficultyTerm(int level) => $"Common/#Level{level}";

    public static string GetDifficultyString(int level) =>
        Terms.Translate(GetDifficultyTerm(level));

    // In the setters below, a negative level stands for the current run's.

    public static void SetDifficultyString(Behaviour? text, int level) =>
        MorvellanGameUtil.SetTerm(
            text,
            GetDifficultyTerm(level < 0 ? Player.GetDifficulty() : level)
        );

    public static void SetGatewayLevelString(Behaviour? text, int level) =>
        SetGatewayTerm(text, "Common/#GatewayLvN", level);

    /// <summary>For titles, whose text may differ from that in lists.</summary>
    public static void SetGatewayLevelOnlyString(Behaviour? text, int level) =>
        SetGatewayTerm(text, "Common/#GatewayLvNOnly", level);

    static void SetGatewayTerm(Behaviour? text, string term, int level) =>
        MorvellanGameUtil.SetTerm(
            text,
            term,
            [("N", $"{(level < 0 ? Player.GetGatewayLevel() : level)}")]
        );

    public static EOptionType GetType(EOption option) =>
        optionTolinked.GetValueOrDefault(option, EOptionType.END_);

    /// <summary>The option's level within its type, or -1 if it has no type.</summary>
    public static int GetLevel(EOption option) =>
        option == GatewayBase
            ? Player.GetGatewayLevel() - 1
            : Array.IndexOf(GetOptions(GetType(option), false), option);

    public static EOption[] GetOptions(EOptionType type, bool onlyEssential) =>
        onlyEssential && type == EOptionType.Base ? [Base_Lv4]
        : linkedOptions.TryGetValue(type, out var options) ? [.. options.Where(o => o != None)]
        : [];

    /// <summary>The option's contribution to the score shown in the lobby.</summary>
    public static int GetScore(EOption option) =>
        option switch
        {
            GatewayBase or < MaxHealth_Lv1 or > TheFirstCycle_Lv2 => 0,
            < GatewayBase => optionList[option] / 5,
            _ => GetLevel(option) < 1 ? 4 : 20,
        };

    /// <summary>
    /// The selectable option types: the basic ones, then the gateway's from the highest level down.
    /// </summary>
    public static IEnumerable<EOptionType> GetOptionList(int gatewayLevel)
    {
        for (var type = EOptionType.Base; type < EOptionType.GatewayBase; type++)
            yield return type;
        for (int level = gatewayLevel; level > 0; level--)
            yield return gatewayOptions[level];
    }

    /// <summary>
    /// Returns 0 if the type is optional, 1 if it is required, and 2 if its highest level is
    /// required.
    /// </summary>
    public static int IsEssentialState(EOptionType type)
    {
        if (type is EOptionType.Base or EOptionType.GatewayBase)
            return 1;
        if (!gatewayOptions.TryGetValue(type, out int level))
            return 0;
        return !ClientData.IsGatewayCleared(level) || level > LastChangeableLevel ? 2
            : level == 1 || level % 5 == 0 ? 1
            : 0;
    }

    public static bool IsEssential(EOptionType type) =>
        type is EOptionType.Base or EOptionType.GatewayBase
        || gatewayOptions.TryGetValue(type, out int level) && level % 10 is 0 or 1 or 5;
}
