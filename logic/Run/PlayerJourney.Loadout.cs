/*
 * Holds what a run starts with and the snacks created during it, as fields of the current
 * PlayerJourney. Getters read through JInstance and fall back to null or empty values without a
 * full run; setters go through WritableJourney and then do nothing. The ban and start lists are
 * copied on the way in and read lazily on the way out.
 */
namespace MorvellanLogic;

/// <summary>The snacks, start spells and bans that the player brought into the run.</summary>
partial class PlayerJourney
{
    public static IntroData? Intro
    {
        get => JInstance?.intro;
        set
        {
            if (WritableJourney is { } journey)
                journey.intro = value;
        }
    }

    public static int[] EquipSnacks
    {
        // The fallback is a fresh array of empty slots, so an element written into it is lost.
        // Assign a whole array instead.
        get => JInstance?.snacks ?? new int[SnackSlots];
        set
        {
            if (WritableJourney is { } journey)
                journey.snacks = value;
        }
    }

    /// <summary>The slots as they were when the run began.</summary>
    public static int[] FirstEquippedSnacks
    {
        get => JInstance?.firstEquippedSnacks ?? new int[SnackSlots];
        set
        {
            if (WritableJourney is { } journey)
                journey.firstEquippedSnacks = value;
        }
    }

    /// <summary>Returns -1 if no slot is empty.</summary>
    public int GetEmptySnackSlot() => Array.IndexOf(snacks ?? [], 0);

    /// <summary>
    /// Gives an empty list without a run, but null if the run has no list yet, so callers must
    /// handle both.
    /// </summary>
    public static List<int>? GetCreatedSnacksInGame() =>
        JInstance is { } journey ? journey.createdSnacksInGame : [];

    public static void AddCreatedSnackInGame(int snackId)
    {
        if (WritableJourney is { } journey)
            MorvellanCoreUtil.AddUnique(journey.createdSnacksInGame ??= [], snackId);
    }

    public static void RemoveCreatedSnackInGame(int snackId) =>
        WritableJourney?.createdSnacksInGame?.Remove(snackId);

    public static void InitCreatedSnacksInGame()
    {
        if (WritableJourney is { } journey)
            journey.createdSnacksInGame = [];
    }

    public static void SetBanList(
        List<int> banSpellList,
        List<int> banRelicList,
        int maxSpellSlots,
        int maxRelicSlots
    )
    {
        if (WritableJourney is not { } journey)
            return;
        // Copies, so that later changes to the caller's lists do not reach the run.
        journey.banSpellList = [.. banSpellList];
        journey.banRelicList = [.. banRelicList];
        journey.maxBanSpellSlots = maxSpellSlots;
        journey.maxBanRelicSlots = maxRelicSlots;
    }

    public static void SetStartSpellList(List<int> startSpellList)
    {
        if (WritableJourney is { } journey)
            journey.startSpellList = [.. startSpellList];
    }

    public static IEnumerable<int> GetStartSpellList() =>
        Deferred(journey => journey.startSpellList);

    public static IEnumerable<int> GetBanSpellList() => Deferred(journey => journey.banSpellList);

    public static IEnumerable<int> GetBanRelicList() => Deferred(journey => journey.banRelicList);

    /// <summary>Reads the current run's list at the time of enumeration.</summary>
    static IEnumerable<int> Deferred(Func<PlayerJourney, List<int>?> list)
    {
        // The run is looked up anew at the start of each enumeration, so a sequence kept from
        // before StartGame yields the new run's keys. Adding to or removing from the list inside
        // the loop throws.
        foreach (int key in (JInstance is { } journey ? list(journey) : null) ?? [])
            yield return key;
    }
}
