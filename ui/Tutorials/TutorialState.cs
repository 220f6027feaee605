namespace MorvellanUI;

/// <summary>One step of a <see cref="TutorialFlow"/>.</summary>
public sealed class TutorialState
{
    /// <summary>What ends a step.</summary>
    public enum ENext
    {
        /// <summary>A press and a release anywhere.</summary>
        Anywhere,

        /// <summary>A press and a release on the focus.</summary>
        Focused,
        UseSpell,

        /// <summary>A press and a release in the hole, which may be shifted or grown.</summary>
        OverlayHole,
        ActivateSpell,
        UseSpellBegin,

        /// <summary>A click on the overlay.</summary>
        Overlay,
    }

    /// <summary>When a step may start.</summary>
    public enum ETiming
    {
        None,
        LateFrame,

        /// <summary>When the player can act in the next turn.</summary>
        TurnBegin,

        /// <summary>When the player can act.</summary>
        TurnActable,
    }

    public enum ESpeaker
    {
        None,
        ArchMage,
    }

    public enum ESpeakerPos
    {
        Center,
        Low,
        Top,
    }

    public string term = "";
    public ENext next;
    public ETiming timing;
    public ESpeaker speaker = ESpeaker.ArchMage;

    /// <summary>The message takes another place if it would cover the focus here.</summary>
    public ESpeakerPos speakerPos;

    public Template? customTooltip;
    public STooltipArrange arrange;

    /// <summary>The node that stays lit. The hole follows it when it moves.</summary>
    public Node? focus;

    /// <summary>How far the hole is shifted, and how much it grows in total.</summary>
    public Vec2 focusOffset,
        focusDelta;

    /// <summary>The hole's outline on the screen, where it isn't a rectangle.</summary>
    public Func<SKPath>? focusShape;

    /// <summary>Whether presses in the hole reach what lies below.</summary>
    public bool interactableFocusArea;

    public float overlayAlpha = .8f;
    public bool useOutline = true,
        useOutlineBlink = true;

    /// <summary>Whether the overlay or the custom tooltip fades while a press is held.</summary>
    public bool hideOverlayByClick,
        hideCustomTooltipByClick;

    public bool useTouchHand,
        useDragHand;

    /// <summary>The hand's position relative to the centre of the hole.</summary>
    public Vec2 handOffset;

    /// <summary>Where the dragging hand comes from and goes to, relative to its position.</summary>
    public Vec2 dragStartOffset = (90, 130),
        dragToOffset;

    /// <summary>A second node that stays lit. The dragging hand goes there.</summary>
    public Node? dragTarget;

    /// <summary>
    /// Called when the step is shown, usually to set its focus, and when it ends.
    /// </summary>
    public Action<TutorialState>? onPlay,
        onStop;

    /// <summary>
    /// Whether the player can do what the step asks. The step is skipped as soon as this is false.
    /// </summary>
    public Func<bool>? isPossible;

    /// <summary>Whether the player has done what the step asks, where <see cref="next"/> can't tell.</summary>
    public Func<bool>? isDone;

    /// <summary>A further condition that the step waits for, beside its timing.</summary>
    public Func<bool>? isDue;

    /// <summary>
    /// Whether the player is doing what the step asks. The overlay blocks nothing meanwhile.
    /// </summary>
    public Func<bool>? isUnderway;

    /// <summary>The step's number in the first-game funnel; by default its index.</summary>
    public int? funnelIndex;

    /// <summary>A step that explains a node until the player clicks anywhere.</summary>
    public static TutorialState Explain(string term, Action<TutorialState>? setFocus = null) =>
        new() { term = term, onPlay = setFocus };

    /// <summary>A step that has the player click a node. It is skipped if there is none.</summary>
    public static TutorialState Click(string term, Action<TutorialState> setFocus) =>
        new()
        {
            term = term,
            onPlay = setFocus,
            next = ENext.Focused,
            interactableFocusArea = true,
            useTouchHand = true,
        };

    /// <summary>Whether the step ends only by something done with its focus.</summary>
    internal bool NeedsFocus => next is not (ENext.Anywhere or ENext.Overlay);
}
