namespace MorvellanLogic;

partial interface IRunScreen
{
    /// <summary>
    /// Plays the event in progress, else a reserved or a drawn one, with all events that it leads
    /// to. Ends early if the player dies. The caller saves afterwards.
    /// </summary>
    Task PlayEvent();

    Task ShowNothingGained();

    /// <summary>The player must pick exactly <paramref name="count"/> of the spells.</summary>
    Task<List<string>> ChooseSpellsToLose(IReadOnlyList<string> offered, int count);
}

partial class NoRunScreen
{
    public async Task PlayEvent()
    {
        SpecialEventManager.BeginEvent();
        while (SpecialEventManager.Current is { } played)
        {
            await SpecialEventManager.Choose(
                played.GetSelect()?.ActionId ?? ChooseInEvent(played).Id
            );
            if (SpecialEventManager.Current == played)
                return;
        }
    }

    public virtual Task ShowNothingGained() => Task.CompletedTask;

    public Task<List<string>> ChooseSpellsToLose(IReadOnlyList<string> offered, int count) =>
        Task.FromResult(ChooseOwned(ESpellChange.Remove, offered, count));

    protected virtual SpecialEventAction ChooseInEvent(SpecialEventRuntime played) =>
        played.OpenChoices().First();
}
