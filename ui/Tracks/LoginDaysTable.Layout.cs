namespace MorvellanUI;

partial class LoginDaysTable
{
    const float WindowHeight = 280,
        CellsTop = 340,
        WeekHeight = 376,
        Gap = 12;

    static readonly Scenery scenery = Horizon.Of(LanternMarsh.Colours, 230, 0);

    readonly AccountPage page = new("PopupLoginDays/#Title", scenery, WindowHeight);
    readonly Label count = Labels
        .Title((368, 140), 544, 46, Cream, 0)
        .Saying("PopupLoginDays/#Count");
    readonly Progress progress = new(544) { At = (640, 192) };
    readonly LoginDaysItem[] cells =
    [
        .. Enumerable.Range(0, TrackTable.LoginDays).Select(static day => new LoginDaysItem(day)),
    ];
    readonly PaperButton receiveAllButton;

    public LoginDaysTable()
    {
        ShowsBars = true;
        Node[] content =
        [
            new Cat { At = (190, 296), Size = (170, 170) },
            new NightSheet { At = (640, 198), Size = (600, 200) },
            count,
            progress,
            new Label
            {
                At = (640, 252),
                Size = (544, 72),
                Align = (0, .5f),
                TextSize = 28,
                LineHeight = 1.1f,
                Colour = CreamQuiet,
                Term = "PopupLoginDays/#Rule",
            },
            .. cells,
        ];
        Array.ForEach(content, node => page.Add(node));
        foreach (var cell in cells)
            cell.Clicked += () => OnClickDay(cell).Forget();
        page.AddButton("Common/#Close", () => Hide());
        receiveAllButton = page.AddButton(
            "Pages/#TakeAll",
            () => ReceiveAll().Forget(),
            isMain: true
        );
    }

    protected override Node Page => page;

    void ShowProgress(int openDays)
    {
        count.Set("DAY", $"{openDays}");
        count.Set("Days", $"{cells.Length}");
        progress.Value = (float)openDays / cells.Length;
    }

    /// <summary>
    /// A day's cell. A week is two rows of three, and beside them its tall last day.
    /// </summary>
    [Allows(LayoutFault.Uneven, "A wider gap separates the weeks")]
    public sealed class LoginDaysItem : RewardCell
    {
        static readonly Vec2 small = (216, 168);

        readonly Label dayText = Labels
            .Words((18, 28), 160, 28, TextQuiet, 0)
            .Saying("PopupLoginDays/#Day");
        readonly RuneHexagon? rune;

        public LoginDaysItem(int day)
        {
            var (week, weekday) = Math.DivRem(Day = day, TrackTable.DaysPerWeek);
            bool isLast = weekday == TrackTable.DaysPerWeek - 1;
            var place = isLast ? new Vec2(3, 0) : new(weekday % 3, weekday / 3);
            (Pivot, Size) = (Vec2.Zero, isLast ? (252, 2 * small.Y + Gap) : small);
            At = place * (small + (Gap, Gap)) + (36, CellsTop + week * WeekHeight);
            HeadRoom = 32;
            dayText.Set("DAY", $"{day + 1}");
            Add(dayText);

            var (goods, runeRank) = TrackTable.LoginReward(day);
            Reward = runeRank is { } rank
                ? new("", $"PopupLoginDays/#Rune_{rank}", "x1")
                : RewardLook.Of(goods);
            if (runeRank == null)
                return;
            rune = Add(
                new RuneHexagon(isLit: true)
                {
                    At = (126, 160),
                    Size = (150, 150),
                    Rank = runeRank.Value,
                    IsTouchable = false,
                }
            );
            rune.Add(Labels.Title((75, 75), 80, 80, RewardWrapping.OfGrade(rune.Rank).Dark)).Text =
                "?";
            Add(
                Labels
                    .Title((126, 292), 228, 38, Colours.Text)
                    .Saying($"Rune/#RuneRank_{rune.Rank}")
            );
        }

        /// <summary>Counts from 0.</summary>
        public int Day { get; }

        public RewardLook Reward { get; }

        public string Title => dayText.Text;

        public void Show(RewardState state)
        {
            Show(state, rune == null ? [Reward] : []);
            rune?.IsFaded = state == RewardState.Taken;
        }
    }
}
