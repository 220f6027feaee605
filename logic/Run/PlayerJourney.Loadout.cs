namespace MorvellanLogic;

/// <summary>what the player brought into the run</summary>
partial class PlayerJourney
{
    public static IntroData? Intro
    {
        get => JInstance?.intro;
        set
        {
            if (Journey is { } journey)
                journey.intro = value;
        }
    }

    public static int[] EquipSnacks
    {
        get => JInstance?.snacks ?? new int[SnackSlots];
        set
        {
            if (Journey is { } journey)
                journey.snacks = value;
        }
    }

    /// <summary>the slots as they were when the run began</summary>
    public static int[] FirstEquippedSnacks
    {
        get => JInstance?.firstEquippedSnacks ?? new int[SnackSlots];
        set
        {
            if (Journey is { } journey)
                journey.firstEquippedSnacks = value;
        }
    }

    /// <summary>-1 when there is none</summary>
    public int GetEmptySnackSlot() => Array.IndexOf(snacks ?? [], 0);

    public static List<int>? GetCreatedSnacksInGame() =>
        JInstance is { } journey ? journey.createdSnacksInGame : [];

    public static void AddCreatedSnackInGame(int snackId)
    {
        if (Journey is { } journey)
            MorvellanCoreUtil.AddUnique(journey.createdSnacksInGame ??= [], snackId);
    }

    public static void RemoveCreatedSnackInGame(int snackId) =>
        Journey?.createdSnacksInGame?.Remove(snackId);

    public static void InitCreatedSnacksInGame()
    {
        if (Journey is { } journey)
            journey.createdSnacksInGame = [];
    }

    public static void SetBanList(
        List<int> banSpellList,
        List<int> banRelicList,
        int maxSpellSlots,
        int maxRelicSlots
    )
    {
        if (Journey is not { } journey)
            return;
        journey.banSpellList = [.. banSpellList];
        journey.banRelicList = [.. banRelicList];
        journey.maxBanSpellSlots = maxSpellSlots;
        journey.maxBanRelicSlots = maxRelicSlots;
    }

    public static void SetStartSpellList(List<int> startSpellList)
    {
        if (Journey is { } journey)
            journey.startSpellList = [.. startSpellList];
    }

    public static IEnumerable<int> GetStartSpellList() => Now(journey => journey.startSpellList);

    public static IEnumerable<int> GetBanSpellList() => Now(journey => journey.banSpellList);

    public static IEnumerable<int> GetBanRelicList() => Now(journey => journey.banRelicList);

    /// <summary>the list as it is when somebody goes through it</summary>
    static IEnumerable<int> Now(Func<PlayerJourney, List<int>?> list)
    {
        foreach (int key in (JInstance is { } journey ? list(journey) : null) ?? [])
            yield return key;
    }
}
