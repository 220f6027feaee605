namespace MorvellanUI;

/// <summary>The collection's tab of the runs finished on this device, newest first.</summary>
public sealed class LibraryRecordScrollView : Node
{
    readonly FilterChoice filterType = new(
        "Library/#AllEnds",
        "Library/#Won",
        "Library/#Lost",
        "Common/#EndGame_Withdraw"
    );
    readonly PaperButton clearButton = new()
    {
        Paper = ButtonPaper.Page,
        Term = "Library/#Clear",
        TextSize = 32,
    };
    readonly ListView<PlayRecord> list = LibraryLayout.List(
        static () => new LibraryHistoryItem(),
        12
    );
    readonly EmptyState empty = LibraryLayout.Empty(
        "Library/#NoHistory",
        "Library/#NoHistory_Hint"
    );

    public IReadOnlyList<PlayRecord> Shown => list.Shown;

    protected override Node[] Nodes =>
        [list, empty, LibraryLayout.Filters(filterType, clearButton)];

    public void ClearRecords()
    {
        try
        {
            PlayRecordManager.ClearRecords();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ViewManager.Show<PopupNoticeNo>().SetError("Library/#Clear_Failed", "");
        }
        Reload();
    }

    protected override void OnCreate()
    {
        list.Orders = [static (a, b) => b.dateTime1.CompareTo(a.dateTime1)];
        filterType.Changed += _ => ApplyFilter();
        clearButton.Clicked += () => AskToClear().Forget();
    }

    protected override void OnEnable() => Reload();

    void Reload()
    {
        list.Items = PlayRecordManager.LoadRecord();
        ApplyFilter();
    }

    void ApplyFilter()
    {
        list.Filter = record => filterType.Value == 0 || record.gameEndType == filterType.Value - 1;
        list.ScrollTo(Vec2.Zero);
        empty.Active = list.Shown.Count == 0;
        clearButton.Interactable = list.Items.Count > 0;
        empty.Hint.Term = list.Items.Count > 0 ? "Library/#OtherFilter" : "Library/#NoHistory_Hint";
    }

    async Task AskToClear()
    {
        var question = PopupYesNo.Open("Library/#Clear");
        (question.OkTerm, question.CancelTerm) = ("Library/#Clear_Yes", "Library/#Clear_No");
        (question.OkPaper, question.CancelPaper) = (ButtonPaper.Coral, ButtonPaper.Page);
        if (await question.IsConfirmed(Gone))
            ClearRecords();
    }
}
