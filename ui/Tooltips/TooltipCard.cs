namespace MorvellanUI;

/// <summary>A card of a <see cref="TooltipStrip"/>, which can point at its subject.</summary>
public abstract class TooltipCard : Node
{
    protected readonly TooltipPaper paper = new();

    protected TooltipCard() => IsTouchable = true;

    /// <summary>
    /// Lets the pointer end on the subject, or lean towards it. The subject stands between two x
    /// measured from the card's left edge, above or below the card.
    /// </summary>
    public void PointAt(float left, float right, bool isAbove)
    {
        const float corner = 46,
            inset = 16,
            reach = 52;
        float middle = (left + right) / 2,
            root = Math.Clamp(middle, corner, Width - corner),
            half = MathF.Max(0, (right - left) / 2 - inset);
        float tip = Math.Clamp(root, middle - half, middle + half);
        // A pointer that fell short would end on a neighbour.
        paper.PointerX = MathF.Abs(tip - root) > reach ? null : root;
        (paper.PointsUp, paper.Lean) = (isAbove, tip - root);
    }

    public void PointAtNothing() => paper.PointerX = null;
}
