namespace MorvellanUI;

partial class RunScreen
{
    public async Task PlayEvent()
    {
        await MenuClosed();
        if (SpecialEventManager.BeginEvent() != null)
            await ViewManager.Show<SpecialEventView>().Play();
    }

    /// <summary>An outcome that brings nothing is a lucky escape.</summary>
    public async Task ShowNothingGained()
    {
        await MenuClosed();
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetEmpty();
        notice.SetTitle("PopupNotice/#Notice_NoHarm_Title");
        await WaitUntilClosed([notice]);
    }

    public async Task<List<string>> ChooseSpellsToLose(IReadOnlyList<string> offered, int count)
    {
        await MenuClosed();
        var popup = SpellListPopup.Open(ESpellChange.Remove, offered, count);
        popup.spellListPanel.MinCount = count;
        popup.spellListPanel.IsClosable = false;
        var picked = await popup.Answer(CancellationToken.None);
        // Only leaving the run closes the list without an answer. The loss stays due.
        return picked.Count == count ? [.. picked] : throw new OperationCanceledException();
    }
}
