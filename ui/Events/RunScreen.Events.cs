namespace MorvellanUI;

partial class RunScreen
{
    public Task PlayEvent() =>
        SpecialEventManager.BeginEvent() == null
            ? Task.CompletedTask
            : ViewManager.Show<SpecialEventView>().Play();

    public Task ShowNothingGained()
    {
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetEmpty();
        return WaitUntilClosed([notice]);
    }

    public Task ShowLuck(bool isLucky)
    {
        var notice = ViewManager.Show<PopupNoticeGet>(isLucky ? "NoticeGet" : "NoticeLose");
        notice.SetLuck(isLucky);
        notice.CloseByItself();
        return WaitUntilClosed([notice]);
    }

    public async Task<List<string>> ChooseSpellsToLose(IReadOnlyList<string> offered, int count)
    {
        var popup = SpellListPopup.Open(ESpellChange.Remove, offered, count);
        popup.spellListPanel.MinCount = count;
        popup.spellListPanel.IsClosable = false;
        var picked = await popup.Answer(CancellationToken.None);
        // Only leaving the run closes the list without an answer. The loss stays due.
        return picked.Count == count ? [.. picked] : throw new OperationCanceledException();
    }
}
