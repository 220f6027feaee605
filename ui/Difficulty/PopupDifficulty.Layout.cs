/*
 * Builds the popup's page and arranges it for its two views, the hardships and the loadout.
 * OnStart calls FillPage once, after choice and the list's items are set, because the tabs, the
 * heading and the upper area depend on them. From then on ShowLoadout calls PlaceSheet to move the
 * sheet's upper edge, and RefreshScores hands the current choice to RefreshScoreText. SheetTab and
 * its TabPaper draw the two tabs that sit on that edge.
 */
namespace MorvellanUI;

partial class PopupDifficulty
{
    /// <summary>
    /// Only the top of the sheet moves. It is 1736 - 736 = 1000 high over the hardships and 1736 -
    /// 290 = 1446 over the loadout.
    /// </summary>
    const float SheetTop = 736,
        TallSheetTop = 290,
        SheetBottom = 1736;

    static readonly SKColor deepGreen = Rgb(0x0c3a46);

    readonly Node page = new()
    {
        Anchor = Vec2.Half,
        Size = Screen.Size,
        Clips = true,
        Alpha = 0,
    };

    // The colours of the difficulties need a dark ground.
    readonly Ribbon DifficultyTitle = new()
    {
        At = (540, 92),
        TextSize = 58,
        Colour = (DuskHigh, Dusk),
    };
    readonly RoundButton menuButton = new() { At = (1028, 46), Icon = "Icon/hamburger-menu" };
    readonly ClearButton leaveButton = new() { At = (52, 46), Size = (64, 64) };

    readonly Node emblem = new();
    readonly Label ScoreText = Words(360, 104, deepGreen),
        scoreNote = Words(574, 30, Cream);
    readonly Bar ScoreSlider = new() { At = (540, 574), Size = (640, 40) };

    readonly Node tabs = new();
    /// <summary>
    /// These places are relative to the tabs node, which PlaceSheet moves along with the sheet's
    /// edge.
    /// </summary>
    readonly SheetTab firstTab = new() { At = (290, -36) },
        secondTab = new() { At = (790, -36) };
    readonly Sheet sheet = new() { Pivot = (.5f, 0), Bite = 28 };

    readonly Node difficultyPanel = new();
    readonly TickBox ToggleAllSelect = new() { At = (112, 792) };
    readonly GameSettingPanel settingPanel = new()
    {
        At = (540, TallSheetTop + 24),
        Pivot = (.5f, 0),
        Size = (984, SheetBottom - TallSheetTop - 52),
        Active = false,
    };

    readonly PaperButton autoSelectButton = Foot("AutoSelect", ButtonPaper.Night),
        prevButton = Foot("Back", ButtonPaper.Night),
        backButton = Foot("Back", ButtonPaper.Night),
        nextButton = Foot("Next", ButtonPaper.Lamp),
        enterButton = Foot("Start", ButtonPaper.Lamp);

    /// <summary>
    /// Made on first use and then kept, because its rows need this popup and a field initialiser
    /// cannot refer to the instance.
    /// </summary>
    ListView<PenaltyRow> list =>
        field ??= new(() => new PopupDifficultyButton(this))
        {
            Pivot = (.5f, 1),
            At = (540, SheetBottom - 28),
            Spacing = 12,
            PaddingStart = 12,
            PaddingEnd = 12,
            Children = [new ScrollThumb()],
        };

    protected override Node Page => page;

    void FillPage()
    {
        int difficulty = Player.GetDifficulty();
        DifficultyTitle.Term = Player.IsGatewayRun
            ? "Common/#GatewayLvNOnly"
            : DifficultyManager.GetDifficultyTerm(difficulty);
        DifficultyTitle.Label.Colour = DifficultyManager.DifficultyColors[difficulty];
        // Set on the page, so that the texts below it can use the gateway level.
        TextParameters.On(page).Set("N", $"{Player.GetGatewayLevel()}");
        autoSelectButton.Icon = "Icon/rolling-dices";
        // It takes the place of "Next".
        enterButton.Decides = true;
        // Before the start the player can leave or open the menu from the top corners. During a
        // run the Back button closes the popup instead.
        menuButton.Active = leaveButton.Active = isStart;
        backButton.Active = !isStart;
        // The height is 1736 - 28 - 836 = 872. As the list hangs from its lower edge, its top
        // comes to 836, just below the heading at 792.
        list.Size = (984, SheetBottom - 28 - 836);
        (firstTab.Term, secondTab.Term) =
            choice == null
                ? ("PopupDifficulty/#Hardships", "PopupDifficulty/#Loadout")
                : ("PopupDifficulty/#ChallengeScore", "PopupDifficulty/#GatewayScore");
        tabs.Add(firstTab);
        tabs.Add(secondTab);
        // While the hardships are being chosen, the score takes the place of the large emblem.
        foreach (var node in choice == null ? [Emblem(difficulty)] : Score())
            emblem.Add(node);
        foreach (var node in (Node[])[list, .. Heading()])
            difficultyPanel.Add(node);
        var buttons = new Row
        {
            At = (540, 1840),
            Fit = Fit.Both,
            Spacing = (80, 0),
            Children = [autoSelectButton, prevButton, backButton, nextButton, enterButton],
        };
        // Later nodes lie over earlier ones: the background comes first, and the tabs follow the
        // sheet so that the open one can cover its edge.
        Node[] content =
        [
            .. DifficultyLooks.Place(difficulty),
            emblem,
            DifficultyTitle,
            leaveButton,
            menuButton,
            sheet,
            tabs,
            difficultyPanel,
            settingPanel,
            buttons,
        ];
        foreach (var node in content)
            page.Add(node);
    }

    /// <summary>
    /// The bounds leave 70 units around the emblem, which spans 390 to 690 across and 220 to 520
    /// down.
    /// </summary>
    static Node Emblem(int difficulty) =>
        new Prop(
            painter => DifficultyLooks.Emblem(painter.Canvas, difficulty, 540, 370, 300),
            new(320, 150, 760, 590)
        );

    Node[] Score()
    {
        scoreNote.Outline = 4;
        return [ScoreText, ScoreSlider, scoreNote];
    }

    IEnumerable<Node> Heading()
    {
        // An empty list gets a notice in place of the whole heading, so neither the points nor the
        // tick box is added.
        if (list.Items.Count == 0)
        {
            yield return new EmptyState(
                "PopupDifficulty/#NoPenalty",
                "PopupDifficulty/#NoPenalty_Hint"
            )
            {
                At = (540, 1200),
            };
            yield break;
        }
        yield return Caption("PopupDifficulty/#Points", 904, TextQuiet, .5f);
        // Selecting all makes sense only while choosing, and it is also held back until start
        // spells are unlocked.
        if (choice == null || !ClientData.IsStartSpellUnlocked)
            yield break;
        yield return ToggleAllSelect;
        yield return Caption("PopupDifficulty/#SelectAll", 164, Colours.Text, 0);
    }

    void PlaceSheet(bool isTall)
    {
        float top = isTall ? TallSheetTop : SheetTop;
        (sheet.At, sheet.Size) = ((540, top), (1032, SheetBottom - top));
        tabs.At = (0, top);
        // The tall sheet starts at 290 and would cover the emblem or score, so they are hidden.
        emblem.Active = !isTall;
    }

    void RefreshScoreText(PenaltyChoice choice)
    {
        ScoreText.Text = $"{choice.totalScore}/{choice.requiredScore}";
        ScoreText.Alpha = choice.IsEnough ? 1 : .6f;
        // The cast prevents whole-number division: 3 of 4 points gives .75, not 0. A score above
        // the requirement is held at a full bar.
        ScoreSlider.Value = MathF.Min(1, (float)choice.totalScore / choice.requiredScore);
        // Too difficult is tested first, because such a choice can also have enough points and
        // would otherwise get the colour for enough.
        ScoreSlider.Low = Rgb(
            choice.IsTooDifficult ? 0xef5bffu
            : choice.IsEnough ? 0x00f7c1u
            : 0x007a80u
        );
        ScoreSlider.High = Mix(ScoreSlider.Low, SKColors.White, .4f);
        // The note appears for too many or too few points. If it is visible while the points are
        // enough, the choice must be too difficult, so the term below needs to test only IsEnough.
        scoreNote.Active = choice.IsTooDifficult || !choice.IsEnough;
        scoreNote.Term = choice.IsEnough
            ? "PopupDifficulty/#TooDifficult"
            : "PopupDifficulty/#TooFew";
        TextParameters.On(firstTab).Set("SCORE", $"{choice.challengeScore}");
        TextParameters.On(secondTab).Set("SCORE", $"{choice.gatewayScore}");
    }

    static Label Words(float y, float size, SKColor colour) =>
        new()
        {
            At = (540, y),
            Fit = Fit.Both,
            Wraps = false,
            Face = size < 40 ? Fonts.Label : Fonts.Title,
            TextSize = size,
            Colour = colour,
        };

    /// <summary>
    /// The side is the horizontal pivot: 0 starts the text at x, as for "select all" beside its
    /// tick box, and .5 centres it there.
    /// </summary>
    static Label Caption(string term, float x, SKColor colour, float side)
    {
        var label = Words(792, 32, colour);
        (label.At, label.Pivot, label.Term) = ((x, 792), (side, .5f), term);
        return label;
    }

    /// <summary>
    /// The name completes the term, so prevButton and backButton show the same text although they
    /// act differently.
    /// </summary>
    static PaperButton Foot(string name, ButtonPaper paper) =>
        new()
        {
            Size = (452, 112),
            Paper = paper,
            Term = $"PopupDifficulty/#{name}",
            TextSize = paper == ButtonPaper.Lamp ? 46 : 40,
        };

    /// <summary>A tab on the sheet's upper edge. The open one is part of the sheet.</summary>
    sealed class SheetTab : Button
    {
        readonly TabPaper paper = new() { Pivot = Vec2.Zero, Size = (452, 100) };
        readonly Label label = new()
        {
            At = (226, 46),
            Size = (420, 80),
            Face = Fonts.Title,
            TextSize = 40,
            Align = Vec2.Half,
        };

        public SheetTab() => Size = (452, 100);

        public string Term
        {
            set => label.Term = value;
        }

        public bool IsOpen
        {
            set
            {
                (paper.IsOpen, label.Colour) = (value, value ? Colours.Text : CreamQuiet);
                // The open tab takes no clicks, so a click on a tab always asks for the other
                // view.
                Interactable = !value;
            }
        }

        protected override Node[] Nodes => [paper, label];
    }

    [Paper]
    internal sealed class TabPaper : Cutout
    {
        public bool IsOpen
        {
            get;
            set => Change(ref field, value);
        }

        /// <summary>
        /// The open shape reaches 8 above and 6 below its box of 100, and the margin leaves room
        /// for that.
        /// </summary>
        protected override float Margin => 12;

        /// <summary>
        /// Paint draws two different shapes, so the key has to tell the open one from the closed
        /// one.
        /// </summary>
        protected override object BitmapKey => IsOpen;

        protected override void Paint(SKCanvas canvas)
        {
            // The open tab ends at 106 and the closed one at 86, so the open one reaches 20
            // further down into the sheet.
            var tab = Arch(new SKRect(0, IsOpen ? -8 : 6, Width, IsOpen ? 106 : 86), 30, 0);
            if (IsOpen)
                canvas.Lay(tab, Colours.Page, Colours.Page, SKColors.White, strength: 0);
            else
                canvas.Lay(tab, Rgb(0x2a5a6b), Rgb(0x12303e), Haze, strength: 0);
        }
    }
}
