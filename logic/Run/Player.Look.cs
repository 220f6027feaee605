namespace MorvellanLogic;

partial class Player
{
    /// <summary>
    /// Opens a preview. Until the scope is disposed the run is read-only, random numbers come from
    /// a copy of its generator, and relics play no effects.
    /// </summary>
    public static PreviewScope Look() => new(RunState.Current);

    public readonly struct PreviewScope : IDisposable
    {
        readonly RunState run;

        internal PreviewScope(RunState run)
        {
            this.run = run;
            run.PreviewDepth++;
        }

        public void Dispose()
        {
            if (--run.PreviewDepth == 0)
                run.PreviewGenerator = null;
        }
    }

    static bool IsPreviewing => RunState.Current.PreviewDepth > 0;

    /// <summary>The current player, or null during a preview.</summary>
    protected static Player? Writable => IsPreviewing ? null : Instance;

    static RandomGenerator? Generator =>
        IsPreviewing
            ? RunState.Current.PreviewGenerator ??= Instance?.randomGenerator.Copy()
            : Instance?.randomGenerator;
}
