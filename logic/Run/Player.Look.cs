namespace MorvellanLogic;

/// <summary>
/// Looking changes nothing: while somebody looks, a run can be read but not changed, draws come
/// from a copy of its generator, and relics show no effect.
/// </summary>
partial class Player
{
    static int looks;
    static RandomGenerator? glimpse;

    public static Looking Look()
    {
        looks++;
        return default;
    }

    public readonly struct Looking : IDisposable
    {
        public void Dispose()
        {
            if (--looks == 0)
                glimpse = null;
        }
    }

    /// <summary>the run, unless somebody only looks</summary>
    protected static Player? Changing => looks == 0 ? Instance : null;

    static RandomGenerator? Generator =>
        looks == 0 ? Instance?.randomGenerator : glimpse ??= Instance?.randomGenerator.Copy();
}
