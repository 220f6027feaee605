namespace MorvellanUI;

/// <summary>A card of a <see cref="TooltipStrip"/>, which can point at its subject.</summary>
public abstract class TooltipCard : Node
{
    protected readonly TooltipPaper paper = new();

    /// <summary>
    /// Aims the pointer at an x measured from the card's left edge, above or below the card.
    /// </summary>
    public void PointAt(float x, bool isAbove)
    {
        const float corner = 46,
            reach = 24;
        float root = Math.Clamp(x, corner, Width - corner);
        (paper.PointerX, paper.PointsUp) = (root, isAbove);
        paper.Lean = Math.Clamp(x - root, -reach, reach);
    }

    public void PointAtNothing() => paper.PointerX = null;
}
