namespace MorvellanUI;

partial class SpecialEventView
{
    const float PageWidth = 1008,
        Middle = PageWidth / 2,
        TallestPage = 1630,
        RefreshRoom = 124,
        RefreshedBottom = 1640,
        PageTop = 236,
        StoryTop = 650,
        BottomMargin = 30,
        ExamplesRoom = 40;

    static readonly (SKColor, SKColor) GatewayPaper = (Rgb(0xdcf3e4), Rgb(0xaed9c4));

    readonly EventPicture eventImage = new();
    readonly Ribbon title = new() { At = (Middle, 563), TextSize = 54 };
    readonly Label description = new()
    {
        At = (52, StoryTop),
        Pivot = Vec2.Zero,
        Size = (904, 0),
        TextSize = 34,
        LineHeight = 1.355f,
        Colour = Colours.Text,
    };

    /// <summary>Says that a replica's amounts are examples.</summary>
    readonly Label examples = new()
    {
        Term = "SpecialEvent/#Examples",
        Size = (904, 40),
        TextSize = 28,
        Colour = TextQuiet,
        Align = Vec2.Half,
        Fit = Fit.Both,
    };
    readonly Column buttonPanel = new()
    {
        Pivot = Vec2.Zero,
        Size = (968, 0),
        Padding = new(20, 16, 20, 16),
        Spacing = (0, 12),
        Fit = Fit.Height,
    };
    readonly ScrollArea choiceArea = new() { Pivot = Vec2.Zero, Bounces = false };
    readonly RoundButton backButton = new()
    {
        At = (PageWidth - 52, 40),
        Size = (88, 88),
        Text = "×",
        TextSize = 64,
    };
    readonly StoneButton startRefreshBtn = new(
        "Common/Refresh",
        ConsumeStonesType.REFRESH_STARTING_EVENT_CHOICES,
        AnalyticsRewardType.StartEvent,
        "Common/RefreshAll"
    );
    readonly PopupPage page = new() { Pivot = (.5f, 0), Size = (PageWidth, 900) };

    protected override Node Page => page;

    protected override void OnCreate()
    {
        if (Player.IsGatewayRun)
            page.Paper = GatewayPaper;
        choiceArea.Content = buttonPanel;
        choiceArea.Add(new ScrollThumb());
        page.Add(new PictureWindow(eventImage) { At = (Middle, 300), Size = eventImage.Size });
        foreach (var node in (Node[])[title, description, choiceArea, examples, backButton])
            page.Add(node);
        page.Add(startRefreshBtn.BelowPage());
    }

    /// <summary>
    /// The page ends below its last choice. Choices that do not fit scroll. A short page makes room
    /// for a bar with many relics. One with a re-roll ends where the next one will, so that the button
    /// stays under the mouse.
    /// </summary>
    void FitPage()
    {
        description.Size = (description.Width, description.Preferred.Y);
        float top = StoryTop + description.Height + 8,
            needed = buttonPanel.Padding.Top + buttonPanel.Padding.Bottom - buttonPanel.Spacing.Y;
        foreach (var button in Buttons)
            needed += button.FitHeight() + buttonPanel.Spacing.Y;
        float tallest = TallestPage - (startRefreshBtn.Active ? RefreshRoom : 0),
            margin = BottomMargin + (examples.Active ? ExamplesRoom : 0),
            height = MathF.Min(needed, tallest - margin - top);
        choiceArea.At = (20, top);
        choiceArea.Size = (buttonPanel.Width, height);
        choiceArea.CanScroll = height < needed;
        page.Size = (PageWidth, top + height + margin);
        float free = tallest - page.Height,
            pageTop = startRefreshBtn.Active
                ? RefreshedBottom - page.Height
                : InventoryView.Edge + 12;
        page.PlaceAt((540, Math.Clamp(pageTop, PageTop, PageTop + free)));
        examples.At = (Middle, top + height + ExamplesRoom / 2);
    }
}
