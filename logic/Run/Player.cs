namespace MorvellanLogic;

/// The state of the run in progress.
public class Player
{
    public static Player? Instance { get; private set; }
    public static event Action? OnHealth
    {
        add { }
        remove { }
    }

    public static int Health { get; set; }
    public static int HealthMax { get; set; }

    public static SElement[] Elements => [];

    public static bool HasRelic(string relic) => false;
    public static int GetRelicValue(string relic) => 0;
    public static bool HasOption(EOption option) => false;
    public static void AddFlag(string flag, int value) { }
    public static float Random(string comment) => 0;
    public static int Range(int min, int max, string comment) => min;
    public static float Range(float min, float max, string comment) => min;
    public static IList<T> Shuffle<T>(IList<T> list, string comment) => list;
    public static IEnumerable<T> RandomSample<T>(IEnumerable<T> list, int count, string comment) => list;

    public static bool OnCustomRelic(
        string relicId,
        Action<SRelic, CharacterPlayer>? callback = null,
        Func<SRelic, CharacterPlayer, bool>? condition = null,
        bool showEffect = false
    ) => false;

    public static void OnCustomRune(
        string id,
        Action<SRune, CharacterPlayer, int>? action,
        Func<SRune, CharacterPlayer, int, bool>? condition = null
    ) { }
}
