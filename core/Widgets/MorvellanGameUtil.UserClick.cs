namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    /// <summary>Completes in the first frame in which the player presses anywhere.</summary>
    public static Task UserClick() => Frames.Until(static () => Pointer.WentDown());
}
