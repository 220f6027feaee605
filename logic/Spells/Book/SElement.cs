using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>One orb, or one entry of a spell's cost.</summary>
[method: JsonConstructor]
public readonly record struct SElement(EElement type, bool reinforced = false)
{
    const int RainbowKey = 10,
        NoKey = 999;

    public static SElement red { get; } = new(EElement.Red);
    public static SElement blue { get; } = new(EElement.Blue);
    public static SElement yellow { get; } = new(EElement.Yellow);
    public static SElement purple { get; } = new(EElement.Purple);
    public static SElement grey { get; } = new(EElement.Grey);
    public static SElement Rainbow { get; } = new(EElement.Rainbow, true);

    /// <summary>The placeholder for a missing orb.</summary>
    public static SElement None { get; } = new(EElement.None);

    /// <summary>The colours in key order. Each has two keys: plain, then reinforced.</summary>
    static readonly EElement[] keyOrder =
    [
        EElement.Red,
        EElement.Blue,
        EElement.Yellow,
        EElement.Purple,
        EElement.Grey,
    ];

    public SElement(int key)
        : this(
            key == RainbowKey ? EElement.Rainbow
                : key is >= 0 and < RainbowKey ? keyOrder[key / 2]
                : EElement.None,
            key == RainbowKey || key is >= 0 and < RainbowKey && key % 2 == 1
        ) { }

    /// <summary>The number under which a fight stores the orb.</summary>
    public int ToKey() =>
        type switch
        {
            EElement.Rainbow => RainbowKey,
            EElement.None => NoKey,
            _ => Array.IndexOf(keyOrder, type) * 2 + (reinforced ? 1 : 0),
        };
}
