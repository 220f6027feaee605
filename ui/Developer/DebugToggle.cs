namespace MorvellanUI;

/// <summary>
/// The button that opens the developer panel. Only debug builds add it to the scene.
/// </summary>
public sealed class DebugToggle : Node
{
    readonly RoundButton button = new() { At = (44, 420), Icon = "Icon/auto-repair" };
    readonly GlobalDebugPanel debugPanel = new() { At = (88, 388), Active = false };

    protected override Node[] Nodes => [button, debugPanel];

    protected override void OnCreate() =>
        button.Clicked += () => debugPanel.Active = !debugPanel.Active;
}

/// <summary>The developer's tools, in categories that collapse.</summary>
public sealed class GlobalDebugPanel : Column
{
    public GlobalDebugPanel() => (Fit, Pivot, Spacing) = (Fit.Both, Vec2.Zero, (0, 8));

    protected override Node[] Nodes =>
        [
            new DebugCategory("Run"),
            Tool("Full health", () => Player.Health = Player.HealthMax),
            Tool("100 gold", () => PlayerJourney.Gold += 100),
            new DebugCategory("Effects (in a fight)"),
            new EffectDebugger(),
        ];

    internal static PaperButton Tool(string text, Action use)
    {
        var button = new PaperButton
        {
            Size = (480, 80),
            TextSize = 32,
            Paper = ButtonPaper.Page,
            Text = text,
        };
        button.Clicked += use;
        return button;
    }
}

/// <summary>A heading that shows or hides the tools between itself and the next heading.</summary>
public sealed class DebugCategory : PaperButton
{
    public DebugCategory(string title)
    {
        (Size, TextSize, Paper, Text) = ((480, 80), 32, ButtonPaper.Night, title);
        Clicked += OnToggleCollapsed;
    }

    void OnToggleCollapsed()
    {
        foreach (
            var tool in Parent!
                .Children.SkipWhile(node => node != this)
                .Skip(1)
                .TakeWhile(node => node is not DebugCategory)
        )
            tool.Active = !tool.Active;
    }
}
