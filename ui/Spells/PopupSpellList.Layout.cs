namespace MorvellanUI;

partial class PopupSpellList
{
    const int Columns = 3,
        MaxCardsWithoutFilters = 6;
    const float CardScale = .76f;

    static readonly Vec2 cell = (304, 380);

    readonly Spell preview = new()
    {
        forCombat = true,
        At = (460, 304),
        Scale = (.92f, .92f),
    };
    readonly Column options = new()
    {
        At = (680, 304),
        Size = (460, 460),
        Align = Vec2.Half,
        Spacing = (0, 44),
    };
    readonly Label counter = new()
    {
        Size = (460, 60),
        TextSize = 34,
        Colour = Colours.Text,
        Align = Vec2.Half,
        Term = "PopupSelectSpell/#UI_SelectSpell_Remain",
    };
    readonly Row tabs = new() { Fit = Fit.Both, Spacing = (6, 0) };
    readonly Node collapseRow = new() { Size = (460, 88) };
    readonly Toggle collapseTgl = new PaperToggle { At = (400, 44) };
    readonly Slot tray = new()
    {
        At = (460, 986),
        Size = (964, 804),
        Depth = .1f,
        Round = 26,
    };
    readonly ScrollArea area = new() { At = (460, 986), Size = (964, 796) };
    readonly PaperButton backBtn = new()
    {
        At = (230, 1466),
        Size = (380, 116),
        Term = "PopupSelectSpell/#UI_SelectSpell_Back",
    };
    readonly PaperButton confirmBtn = new()
    {
        At = (690, 1466),
        Size = (380, 116),
        Paper = ButtonPaper.Lamp,
        Term = "PopupSelectSpell/#UI_SelectSpell_Confirm",
    };

    public PopupSpellList()
    {
        Size = (920, 1540);
        area.Scrolled += Place;
        backBtn.Clicked += () => popup?.Hide();
        confirmBtn.Clicked += Confirm;
        collapseTgl.Changed += on => Collapse = on;
        collapseRow.Add(collapseTgl);
        collapseRow.Add(
            new Label
            {
                At = (160, 44),
                Size = (320, 60),
                TextSize = 29,
                Colour = Colours.TextQuiet,
                Align = (0, .5f),
                Term = "PopupSelectSpell/#UI_SelectSpell_Collapse",
            }
        );
        foreach (var node in (Node[])[counter, tabs, collapseRow])
            options.Add(node);
        var group = new ToggleGroup();
        for (int i = 0; i < 5; i++)
        {
            int index = i;
            var tab = tabs.Add(
                new ColourTab(i < 4 ? (EElement)i : EElement.Rainbow) { Group = group }
            );
            tab.IsOn = i == 4;
            tab.Changed += on =>
            {
                if (on)
                    SetColorFilter(index);
            };
        }
    }

    /// <summary>Creates a popup page that contains only this list.</summary>
    public PopupPage OnPage()
    {
        At = (516, 820);
        return new()
        {
            Anchor = Vec2.Half,
            Size = (1032, 1640),
            Children = [this],
        };
    }

    protected override Node[] Nodes => [preview, options, tray, area, backBtn, confirmBtn];

    /// <summary>Moves the preview card aside when there are options to show next to it.</summary>
    protected override void Arrange()
    {
        collapseRow.Active = tabs.Active = spells.Count > MaxCardsWithoutFilters;
        options.Active = counter.Active || tabs.Active;
        preview.At = (options.Active ? 206 : 460, preview.At.Y);
        confirmBtn.Active = count > 0;
        backBtn.At = (count > 0 ? 230 : 460, backBtn.At.Y);
    }

    /// <summary>A tab that filters the list by colour. The rainbow tab shows all cards.</summary>
    sealed class ColourTab : Toggle
    {
        readonly Slot hollow = new() { Depth = .3f, Round = 20 };
        readonly Orb orb = new() { Size = (50, 50) };

        public ColourTab(EElement element)
        {
            Size = (86, 88);
            orb.Element = element;
            hollow.Fill();
            Mark = hollow;
        }

        protected override Node[] Nodes => [hollow, orb];

        protected override void OnStateChange() => orb.IsPaid = IsOn;

        protected override void Arrange() => orb.At = Size / 2;
    }
}
