
namespace MorvellanCore;

/// Places the scroll area that it sits on by the number of a page.
public class PageScroll : Component
{
    /// the first page at the top, the last one at the bottom
    public void UpdateScroll(int CurrentIndex, int MaxCount) =>
        Owner.Get<ScrollArea>()?.Normalised = (0, CurrentIndex / (float)Math.Max(1, MaxCount - 1));
}
