namespace MorvellanUI;

partial class TooltipManager
{
    /// <summary>Shows the step of the playing flow. Tooltips open above it.</summary>
    public TutorialLayer tutorialLayer { get; } = new();

    bool showsTutorials;

    /// <summary>
    /// Whether tutorials play at all. The program turns them on; scripted players do not need them.
    /// </summary>
    public static bool ShowsTutorials
    {
        get => Instance is { showsTutorials: true };
        set => Instance?.showsTutorials = value;
    }

    /// <summary>
    /// Whether a tutorial may appear now, with neither the menu nor a tooltip open.
    /// </summary>
    public static bool IsTutorialAvailable =>
        Instance is { isShowingTooltips: false } && !ViewManager.IsMenuOpened;

    /// <summary>The open tutorial tooltip, or null.</summary>
    TutorialGuide? Guide => tooltipContainer.Children is [TutorialGuide guide, ..] ? guide : null;

    /// <summary>Whether a tooltip darkens the screen.</summary>
    public bool HasOverlay => overlay.Active;

    /// <summary>
    /// Shows a step of a flow. Tooltips that the step has opened stay, without their own overlay.
    /// </summary>
    public void ShowTutorialState(TutorialState state, Node flowOwner)
    {
        if (state.customTooltip is { } template)
            ShowCustomTooltip(template(), state.focus ?? flowOwner, arrange: state.arrange);
        overlay.Active = false;
        tutorialLayer.KeptFree =
        [
            .. tooltipGroups.Select(static it => it.strip.ToScreen.MapRect(it.strip.Bounds)),
        ];
        tutorialLayer.Show(state);
    }

    /// <summary>
    /// Shows a tutorial tooltip as soon as its focus is in front and no other tooltip is open.
    /// </summary>
    public async Task ShowTutorialTooltip(
        TutorialGuide guide,
        Node focus,
        Action? beforeShow = null,
        Action? afterHide = null
    )
    {
        await Frames.Until(() => IsTutorialAvailable && ViewManager.IsInFront(focus), focus.Gone);
        beforeShow?.Invoke();
        tooltipContainer.Add(guide).Initialize(focus, afterHide);
        isShowingTooltips = true;
    }

    public void SetCustomTooltipAlpha(float alpha)
    {
        foreach (
            var (strip, _) in tooltipGroups.Where(static it => it.strip.Tag == "CustomTooltip")
        )
            strip.Alpha = alpha;
    }
}
