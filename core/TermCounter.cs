namespace MorvellanCore;

/// <summary>
/// For work that need not be done every frame: the first frame and then one in every term of
/// seconds is its turn.
/// </summary>
public class TermCounter(float term)
{
    float remain;

    public bool FrameTick()
    {
        remain -= Clock.Delta;
        if (remain > 0)
            return false;
        remain = term;
        return true;
    }
}
