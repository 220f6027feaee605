
namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    /// ends in the first frame in which the player presses anywhere
    public static Task UserClick() => Frames.Until(static () => Pointer.WentDown());
}
