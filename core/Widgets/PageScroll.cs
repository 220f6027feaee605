namespace MorvellanCore;

/// <summary>Positions the scroll area on its node by page index.</summary>
public class PageScroll : Component
{
    /// <summary>
    /// Scrolls to a page, with the first page at the top and the last at the bottom.
    /// </summary>
    public void UpdateScroll(int CurrentIndex, int MaxCount) =>
        Owner.Get<ScrollArea>()?.Normalised = (0, CurrentIndex / (float)Math.Max(1, MaxCount - 1));
}
