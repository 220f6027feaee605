namespace MorvellanLogic;

partial interface IRunScreen
{
    /// <summary>
    /// Calls <see cref="Lake.Choose"/>, or <see cref="Lake.Resume"/> if a loaded run has chosen
    /// already, and ends when the visit is over.
    /// </summary>
    Task VisitLake(Lake lake);
}

partial class NoRunScreen
{
    public Task VisitLake(Lake lake) =>
        lake.Selection == Lake.ESelection.None ? lake.Choose(ChooseAtLake()) : lake.Resume();

    protected virtual Lake.ESelection ChooseAtLake() => Lake.ESelection.Meditation;
}
