namespace MorvellanLogic;

partial class Player
{
    /// <summary>
    /// Opens a preview. Until the scope is disposed the run is read-only, random numbers come from
    /// a copy of its generator, and relics play no effects.
    /// </summary>
    /// <param name="seesFight">False answers as if no fight were going on.</param>
    public static PreviewScope Preview(bool seesFight = true) => new(RunState.Current, seesFight);

    public readonly struct PreviewScope : IDisposable
    {
        readonly RunState run;
        readonly FightState? hiddenFight;

        internal PreviewScope(RunState run, bool seesFight)
        {
            this.run = run;
            hiddenFight = seesFight ? null : FightState.Replace(new());
            run.PreviewDepth++;
        }

        public void Dispose()
        {
            if (hiddenFight != null)
                FightState.Replace(hiddenFight);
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
