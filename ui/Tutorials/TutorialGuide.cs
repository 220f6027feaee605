namespace MorvellanUI;

/// <summary>
/// A tutorial tooltip: one message about a focus, which stays pressable while the rest of the
/// screen is blocked. Show it with <see cref="TooltipManager.ShowTutorialTooltip"/>.
/// </summary>
public sealed class TutorialGuide : Node
{
    readonly TutorialLayer layer = new();
    readonly TutorialState state;
    Action? AfterHide;
    bool isPressed;

    public TutorialGuide(string term)
    {
        state = new() { term = term, interactableFocusArea = true };
        Fill();
    }

    /// <summary>Which click closes the tooltip. It also closes when its focus is gone.</summary>
    public bool ProceedOnClickAnywhere { get; init; } = true;
    public bool ProceedOnClickFocus { get; init; } = true;

    protected override Node[] Nodes => [layer];

    /// <summary>
    /// Shows a tooltip over the focus and records it as seen. Returns false if it was seen before.
    /// </summary>
    public static bool ShowOnce(string tutorialName, string term, Node focus)
    {
        if (!TutorialFlow.IsDue(tutorialName))
            return false;
        TooltipManager.Instance!.ShowTutorialTooltip(new(term), focus, MarkSeen).Forget();
        return true;

        void MarkSeen() => ClientData.SaveTutorial(tutorialName, true);
    }

    public void Initialize(Node focus, Action? afterHide)
    {
        (state.focus, AfterHide) = (focus, afterHide);
        layer.Show(state);
    }

    protected override void OnUpdate()
    {
        if (state.focus is not { IsActive: true } || IsClosedByClick())
            TooltipManager.ClearTooltips();
    }

    bool IsClosedByClick()
    {
        isPressed |= Pointer.WentDown();
        if (!isPressed || !Pointer.WentUp())
            return false;
        return layer.IsInHole(Pointer.Position)
            ? ProceedOnClickFocus
            : !layer.CompleteTyping() && ProceedOnClickAnywhere;
    }

    protected override void OnDisable() => AfterHide?.Invoke();
}
