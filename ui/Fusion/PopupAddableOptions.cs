namespace MorvellanUI;

/// <summary>Lists the options that a random fusion can draw for a rune.</summary>
[Popup("RuneFusionOptions")]
public sealed class PopupAddableOptions : PopupBase
{
    readonly NoticePage page = new() { Size = (1032, 480), TitleTerm = "RuneFusion/#Odds" };
    readonly Label odds = NoticePage.Text();
    readonly ListView<string> list = new(() => new AddableOptionItem())
    {
        Size = (976, 1090),
        Spacing = 8,
    };

    public PopupAddableOptions()
    {
        HidesOnOverlay = true;
        list.Add(new ScrollThumb());
        page.Body.Add(odds);
        page.Body.Add(list);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
    }

    protected override Node Page => page;

    public void Init(string id)
    {
        string[] addable = RuneDef.GetAddableOptions(id);
        list.Items = addable;
        odds.Set("N", $"{addable.Length}");
        odds.Term = "RuneFusion/#Odds_Each";
    }

    sealed class AddableOptionItem : Cell<string>
    {
        readonly RuneOptionRow row = new() { Anchor = Vec2.Half };

        public AddableOptionItem()
        {
            (Size, IsTouchable) = (row.Size, true);
            Add(new ExplainedByTouch());
        }

        protected override Node[] Nodes => [row];

        protected override void Show()
        {
            row.ShowOption(Item);
            row.IsOdd = Index % 2 == 1;
        }
    }
}
