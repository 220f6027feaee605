namespace MorvellanUI;

/// <summary>
/// Explains what is on the screen: strips of cards beside the thing in focus, while the rest goes
/// dark. A press on the dark closes them.
/// </summary>
public sealed partial class TooltipManager : Node
{
    readonly Node tooltipContainer = new() { Name = "Tooltips" };

    /// <summary>
    /// the strips on the screen in the order in which they opened, with what each explains
    /// </summary>
    readonly List<(TooltipStrip strip, STooltip info)> tooltipGroups = [];

    /// <summary>the strip that a card has opened</summary>
    readonly Dictionary<TooltipBox, TooltipStrip> subStrips = [];

    public TooltipManager()
    {
        Fill();
        tooltipContainer.Fill();
    }

    public static TooltipManager? Instance => Only<TooltipManager>.Instance;

    public static event Action? OnClear;

    public bool isShowingTooltips { get; private set; }

    // strips are moved back inside these bounds

    public int MinX { get; set; } = 160;
    public int MaxX { get; set; } = 920;
    public int MinY { get; set; } = 120;
    public int MaxY { get; set; } = 1800;

    protected override Node[] Nodes => [overlay, tooltipContainer];

    protected override void OnCreate() => Only<TooltipManager>.KeepFirst(this);

    /// <summary>
    /// Where the dark lets presses through, it does not hear those that close the tooltips.
    /// </summary>
    protected override void OnUpdate()
    {
        if (
            overlay is { Active: true, IsTouchable: false }
            && Pointer.WentDown()
            && !IsOnStrip(Pointer.Position)
        )
            ClearTooltips();
    }

    bool IsOnStrip(Vec2 point) =>
        tooltipGroups.Exists(group => group.strip.Covers(group.strip.FromScreen(point)));

    /// <summary>explains a node and all on it, in place of what is open</summary>
    public void ShowTooltipGameObject(Node o, bool clickThrough = false)
    {
        ClearTooltips();
        AddStrip(GetTooltipInfo(o));
        Show(o, clickThrough);
    }

    /// <summary>explains this beside the target, next to what is open</summary>
    public void ShowTooltipStruct(
        STooltip info,
        Node target,
        bool replaceNegativeValue = false,
        bool hideIconValue = false
    )
    {
        AddStrip(info, replaceNegativeValue, hideIconValue);
        Show(target);
    }

    /// <summary>explains this in place of what is open</summary>
    public static void Explain(STooltip info, Node target)
    {
        ClearTooltips();
        Instance?.ShowTooltipStruct(info, target);
    }

    public static void ClearTooltips()
    {
        if (Instance is not { } manager)
            return;
        manager.overlay.Active = false;
        manager.tooltipContainer.Clear();
        manager.tooltipGroups.Clear();
        manager.subStrips.Clear();
        manager.isShowingTooltips = false;
        OnClear?.Invoke();
    }

    /// <summary>what a node and all that is seen on it ask to have explained</summary>
    public static STooltip GetTooltipInfo(Node o)
    {
        var info = new STooltip();
        foreach (var explained in o.All<IExplained>())
            explained.Explain(info);
        return info;
    }

    /// <summary>Shows a node of one's own beside the focus.</summary>
    public T ShowCustomTooltip<T>(
        T tooltip,
        Node focus,
        bool showOverlay = true,
        bool clickThrough = false,
        STooltipArrange arrange = default
    )
        where T : Node
    {
        var strip = new TooltipStrip { Tag = "CustomTooltip", Children = [tooltip] };
        tooltipContainer.Add(strip);
        tooltipGroups.Add((strip, new()));
        Show(focus, clickThrough, showOverlay ? -1 : 0, arrange);
        return tooltip;
    }

    void Show(
        Node focus,
        bool clickThrough = false,
        float darkness = -1,
        STooltipArrange arrange = default
    )
    {
        overlay.SetUp(focus, clickThrough, darkness);
        Arrange(arrange);
        isShowingTooltips = true;
    }
}
