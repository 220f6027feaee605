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

    /// <summary>stands for no orb</summary>
    public static SElement None { get; } = new(EElement.None);

    /// <summary>the colours in the order of their keys, two keys each</summary>
    static readonly EElement[] keyed =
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
                : key is >= 0 and < RainbowKey ? keyed[key / 2]
                : EElement.None,
            key == RainbowKey || key is >= 0 and < RainbowKey && key % 2 == 1
        ) { }

    /// <summary>the number by which fights remember the orb</summary>
    public int ToKey() =>
        type switch
        {
            EElement.Rainbow => RainbowKey,
            EElement.None => NoKey,
            _ => Array.IndexOf(keyed, type) * 2 + (reinforced ? 1 : 0),
        };
}
