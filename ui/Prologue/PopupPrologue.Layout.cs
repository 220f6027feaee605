namespace MorvellanUI;

partial class PopupPrologue
{
    const int SpellsPerRow = 4;
    const float Middle = 504,
        Right = 500,
        RowWidth = 900;

    readonly PopupPage page = new()
    {
        Anchor = Vec2.Half,
        At = (0, 10),
        Size = (1008, 1390),
        TitleSize = 52,
    };

    [Allows(LayoutFault.OffCentre, "They stand below the book")]
    readonly GoalStars stars = new(76) { At = (256, 420) };
    readonly Label healthText = Labels.Words((Right + 56, 362), 420, 31, Colours.Text, align: 0);
    readonly PaperToggle toggleTutorial = new() { At = (Right + 56, 436) };
    readonly Node tutorialRow = new();
    readonly Label hint = new()
    {
        At = (Middle, 546),
        Size = (RowWidth, 132),
        TextSize = 33,
        Align = Vec2.Half,
        Colour = Colours.Text,
    };
    readonly Chip toggleRelic = new("gem-pendant", "Prologue/#Tab_Relics"),
        toggleDifficulty = new("horned-skull", "Prologue/#Tab_Difficulty");
    readonly ScrollArea contents = new()
    {
        At = (Middle, 1038),
        Size = (960, 548),
        Content = new Column
        {
            Pivot = Vec2.Zero,
            Size = (960, 0),
            Fit = Fit.Height,
            Align = (.5f, 0),
            Padding = new(0, 12, 0, 0),
            Spacing = (0, 14),
        },
    };
    readonly PrologueStartButton startButton;

    /// <summary>The height of the page without the line about the tickets.</summary>
    float height;

    public PopupPrologue()
    {
        (HidesOnOverlay, height) = (true, page.Height);
        var tabs = new ChipRow(
            new("spell-book", "Prologue/#Tab_Spells"),
            toggleRelic,
            toggleDifficulty,
            new("swap-bag", "Prologue/#Tab_Orbs"),
            new("paw-print", "Prologue/#Tab_Monsters")
        )
        {
            At = (Middle, 686),
        };
        tabs.Changed += ShowTab;
        var back = new PaperButton { Size = (260, 104), Term = "Prologue/#Back" };
        back.Clicked += () => Hide();
        startButton = new("Prologue/#Start", "Prologue/#프롤로그티켓부족", GoToStage);
        tutorialRow.Add(toggleTutorial);
        tutorialRow.Add(
            Labels
                .Words((Right + 130, 436), 340, 30, TextQuiet, align: 0)
                .Saying("Prologue/#SkipTutorial")
        );
        contents.Add(new ScrollThumb());
        (startButton.Balance.Anchor, startButton.Balance.At) = ((.5f, 1), (0, -82));
        Node[] parts =
        [
            stars,
            new Picture("Sticker/hearts")
            {
                At = (Right + 20, 362),
                Size = (44, 44),
                Colour = HealthHigh,
            },
            healthText,
            tutorialRow,
            hint,
            tabs,
            contents,
            startButton.Balance,
            new Row
            {
                Anchor = (.5f, 1),
                At = (0, 8),
                Fit = Fit.Both,
                Spacing = (24, 0),
                Children = [back, startButton],
            },
        ];
        foreach (var part in parts)
            page.Add(part);
    }

    protected override Node Page => page;

    void AddBookAndGoals(List<int> achieved)
    {
        page.Add(new PopUpBook(Stage, isLit: false) { At = (256, 356) });
        page.Add(new GoalList(Stage, achieved, 470) { Pivot = Vec2.Zero, At = (Right, 106) });
    }

    /// <summary>The line about the tickets goes when the account gets rid of adverts.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        page.Size = (page.Width, height + (startButton.Balance.Active ? 46 : 0));
    }

    void MakeRoomForSecondRow()
    {
        Vec2 growth = (0, 150);
        (height, page.At) = (height + growth.Y, page.At + growth / 4);
        (contents.Size, contents.At) = (contents.Size + growth, contents.At + growth / 2);
    }

    static Row Line(IEnumerable<Node> cells, float gap) =>
        new()
        {
            Fit = Fit.Both,
            Align = Vec2.Half,
            Spacing = (gap, 0),
            Children = [.. cells],
        };

    static SpellCellView SpellCell(string spell)
    {
        var cell = new SpellCellView
        {
            Tile = { Id = spell },
            Star = { Active = false },
            Count = { Active = false },
        };
        cell.ExplainBy(() =>
            TooltipManager.Instance?.ShowCustomTooltip(new Spell { Id = spell }, cell)
        );
        return cell;
    }

    static Node OrbTally(EElement element, int count) =>
        new()
        {
            Size = (110, 64),
            Alpha = count > 0 ? 1 : .4f,
            Children =
            [
                new Orb { At = (26, 32), Element = element },
                new Label
                {
                    At = (86, 32),
                    Size = (50, 60),
                    Face = Fonts.Label,
                    TextSize = 36,
                    Align = (0, .5f),
                    Colour = Colours.Text,
                    Text = $"{count}",
                },
            ],
        };

    static Node OrbRow(EElement element, int count)
    {
        var name = Labels.Words(Vec2.Zero, 260, 31, count > 0 ? Colours.Text : TextQuiet, align: 0);
        return Line(
            [OrbTally(element, count), name.Saying($"Element/#Element_{element}_Name")],
            gap: 12
        );
    }

    static TooltipBox Box(Action<TooltipBox> fill)
    {
        var box = NoticePage.Box(fill);
        box.Size = (RowWidth, box.Height);
        return box;
    }

    static Node MonsterRow(string key, int health)
    {
        var counter = new IconCounter
        {
            Icon = { Path = "Sticker/hearts", Colour = HealthHigh },
            Number = { Colour = Colours.Text },
            Value = health,
            IsTouchable = false,
            Pivot = Vec2.Zero,
        };
        // The same width in each row, so that the rows line up.
        var room = new Node { Size = (120, counter.Height), Children = [counter] };
        return Line([NoticePage.Box(box => box.SetEnemy(key)), room], gap: 24);
    }
}
