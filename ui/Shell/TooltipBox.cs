using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI;

/// One card that explains one thing.
public sealed partial class TooltipBox : Node
{
    /// whose thing it is
    public new Character? Owner { get; private set; }

    /// the buffs that its text speaks of
    public IReadOnlyList<EBuff> Buffs { get; private set; } = [];

    public bool SpeaksOfPiercing => false;

    public static IEnumerable<TooltipBox> For(
        STooltip info,
        bool replaceNegativeValue,
        bool hideIconValue
    ) => [];
}
