namespace MorvellanUI;

partial class CashshopV2
{
    /// <summary>The top of the scroll area, which lies under the awning.</summary>
    const float ScrollTop = 330;

    /// <summary>The room that the awning takes from the scroll area.</summary>
    const float HeadRoom = 62;

    static readonly Scenery scenery = Horizon.Of(LanternMarsh.Colours, 630, 180);

    readonly Column contentPanel = new()
    {
        Fit = Fit.Height,
        Align = (.5f, 0),
        Spacing = (0, 30),
        Padding = new(0, HeadRoom, 0, 80),
    };
    readonly Node shortcutPanel = new() { Pivot = Vec2.Zero, Size = (Screen.Width, ScrollTop) };
    readonly ScrollArea scrollRect = new()
    {
        Pivot = Vec2.Zero,
        At = (0, ScrollTop),
        Size = (Screen.Width, Bottom + 30 - ScrollTop),
    };
    InnerTabs? shortcuts;

    public CashshopV2() => scrollRect.Content = contentPanel;

    protected override Node[] Nodes =>
        [new PageStage(scenery), scrollRect, new Awning { IsTouchable = true }, shortcutPanel];

    void ShowShortcuts()
    {
        shortcutPanel.Clear();
        shortcuts = Categories is []
            ? null
            : shortcutPanel.Add(new InnerTabs(200, [.. Categories.Select(Shortcut)]));
    }

    Bookmark Shortcut(CashshopCategory category)
    {
        var shortcut = new Bookmark(category.icon, "IAP/" + category.Name)
        {
            Name = "Shortcut - " + category.Name,
        };
        shortcut.Clicked += () => OnClickShortcut(category.Name, ScrollSeconds);
        return shortcut;
    }
}
