namespace MorvellanCore;

/// <summary>Places the scroll area that it sits on by the number of a page.</summary>
public class PageScroll : Component
{
    /// <summary>the first page at the top, the last one at the bottom</summary>
    public void UpdateScroll(int CurrentIndex, int MaxCount) =>
        Owner.Get<ScrollArea>()?.Normalised = (0, CurrentIndex / (float)Math.Max(1, MaxCount - 1));
}
