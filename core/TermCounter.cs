namespace MorvellanCore;

/// <summary>
/// Throttles per-frame work: FrameTick returns true on the first call and then once every term
/// seconds.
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
