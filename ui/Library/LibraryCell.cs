namespace MorvellanUI;

/// <summary>Shows any entry of the collection, with what opens it.</summary>
[Allows(LayoutFault.WrongTip, "Its text says what it does, so only what it mentions is explained")]
[Allows(LayoutFault.NoTip, "An entry that mentions nothing has nothing to explain")]
[Allows(LayoutFault.SameTip, "Entries can mention the same")]
public sealed partial class LibraryCell : GridCell
{
    STooltip mentions = new();

    public LibraryItem? Item { get; private set; }

    public void Init(LibraryItem item)
    {
        Item = item;
        var (status, state) = (item.Status, item.State);
        ClearMarks();
        Show(state, item.Wrapping);
        var texts = TextParameters.On(this);
        texts.Clear();
        item.SetNumbers(texts);
        Title.Term = item.TitleTerm;
        Title.FitLetters((Width - 20, Title.Height));
        string? condition = ConditionTerm(status.Condition, texts);
        if (state == CellState.Locked)
            (Text.Term, mentions) = (condition ?? NoText, new());
        else
        {
            string desc = Terms.Has(item.DescTerm) ? item.DescTerm : NoText;
            (Text.Term, mentions) = (
                condition == null ? desc : $"{desc}|Unlock/#Gap|{condition}",
                item.Mentions
            );
            item.Decorate(this);
        }
        appearenceImage.SetAppearence(status.Appearence.Kind, status.Appearence.Level);
        tooltipBtn.Active = mentions.HasContent();
        IsTouchable = tooltipBtn.Active || item.Open != null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Clicked += OnClick;
        tooltipBtn.Clicked += OnClick;
        Add(new LongPress(Explain));
    }

    static string? ConditionTerm((string? Name, int Value) condition, TextParameters texts)
    {
        texts.Set("N", $"{condition.Value}");
        texts.Set("DIFFICULTY", $"{{[{DifficultyManager.GetDifficultyTerm(condition.Value)}]}}");
        return condition.Name == null ? null : $"Unlock/#{condition.Name}";
    }

    void OnClick()
    {
        if (Item?.Open is { } open)
            open();
        else
            Explain();
    }

    void Explain()
    {
        if (mentions.HasContent())
            TooltipManager.Explain(mentions, this);
    }
}
