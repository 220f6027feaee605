namespace MorvellanUI;

/// <summary>
/// A tutorial tooltip: one message about a focus, while the rest of the screen is blocked. It
/// closes on a click, on the back key and when its focus is gone.
/// </summary>
public sealed class TutorialGuide : Node
{
    readonly TutorialLayer layer = new();
    readonly TutorialState state;
    Action? AfterHide;
    bool isPressed;

    public TutorialGuide(string term, bool isFocusPressable = true)
    {
        state = new()
        {
            term = term,
            interactableFocusArea = isFocusPressable,
            speakerPos = TutorialState.ESpeakerPos.Top,
        };
        Fill();
    }

    protected override Node[] Nodes => [layer];

    /// <summary>
    /// Shows a tooltip over the focus and records it as seen. Returns false if it was seen before.
    /// </summary>
    public static bool ShowOnce(
        string tutorialName,
        string term,
        Node focus,
        bool isFocusPressable = true
    )
    {
        if (!TutorialFlow.IsDue(tutorialName))
            return false;
        TooltipManager
            .Instance!.ShowTutorialTooltip(new(term, isFocusPressable), focus, MarkSeen)
            .Forget();
        return true;

        void MarkSeen() => ClientData.SaveTutorial(tutorialName, true);
    }

    public void Initialize(Node focus, Action? afterHide)
    {
        (state.focus, AfterHide) = (focus, afterHide);
        layer.Show(state, isOpenAtOnce: true);
    }

    protected override void OnUpdate()
    {
        if (state.focus is not { IsActive: true } || IsClosedByClick())
            TooltipManager.ClearTooltips();
    }

    bool IsClosedByClick()
    {
        isPressed |= Pointer.WentDown() && !Pointer.WasTooEarly;
        if (!isPressed || !Pointer.WentUp())
            return false;
        return state.interactableFocusArea && layer.IsInHole(Pointer.Position)
            || !layer.CompleteTyping();
    }

    protected override void OnDisable() => AfterHide?.Invoke();
}
