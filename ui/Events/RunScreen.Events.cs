namespace MorvellanUI;

partial class RunScreen
{
    public Task PlayEvent() => throw new NotImplementedException();

    public Task ShowNothingGained() => throw new NotImplementedException();

    public Task<List<string>> ChooseSpellsToLose(IReadOnlyList<string> offered, int count) =>
        throw new NotImplementedException();
}
