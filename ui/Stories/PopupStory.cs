namespace MorvellanUI;

/// <summary>
/// Plays a story: a row of scenes, each with a typed caption. It runs by itself; a click completes
/// the caption or turns the page, and the skip button or the back key ends it.
/// </summary>
[Popup("Story")]
public sealed partial class PopupStory : PopupBase, IPointerClick
{
    const float SecondsPerLetter = .04f,
        PauseBeforeCaption = .5f,
        ReadingSeconds = 3,
        ClosingSeconds = 2;

    readonly CutsceneLog log = new();
    VideoAndCaption story = new();

    /// <summary>Whether the player has asked to go on since the current step began.</summary>
    bool isHurried;

    protected override AudioClip? Sound => null;

    /// <summary>Plays a story, and returns when it has ended or was skipped.</summary>
    public static Task Play(VideoAndCaption story, CancellationToken stop, bool onTopLayer = true)
    {
        var popup = ViewManager.Show<PopupStory>(onTopLayer: onTopLayer);
        popup.SetVideoAndCaption(story);
        return popup.Closed(stop);
    }

    /// <summary>Call this before the popup's first frame.</summary>
    public void SetVideoAndCaption(VideoAndCaption videoAndCaption)
    {
        story = videoAndCaption;
        caption.Colour = story.captionColor;
        captionSheet.Active = story.showCaptions;
        if (story.bgmpath != "")
            Add(AshmereBGM.ForPopup(story.bgmpath));
    }

    public void OnSkip()
    {
        if (!IsShown)
            return;
        CustomAnalyticsManager.AddEventType(CustomAnalyticsEventType.CutScene_End_OnPressedX);
        Hide();
    }

    public override void OnBack() => OnSkip();

    void IPointerClick.OnPointerClick(PointerEvent touch) => isHurried = true;

    protected override void OnCreate() => skipButton.Clicked += OnSkip;

    protected override void OnStart() => TellAndClose(UntilHidden).Forget();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        isHurried |= Keys.WentDown(Key.Space) || Keys.WentDown(Key.Enter);
        continueMark.Alpha = Breath.Now;
    }

    /// <summary>Closes the popup at the end, also if a scene fails.</summary>
    async Task TellAndClose(CancellationToken stop)
    {
        try
        {
            await Tell(stop);
        }
        finally
        {
            Hide();
        }
    }

    async Task Tell(CancellationToken stop)
    {
        Log.Info($"Playing {story.clipTitle}");
        log.LogBegin();
        var scenes =
            (story.subClipMap.GetValueOrDefault(Terms.Language) ?? story.clip)?.Scenes ?? [];
        await Frames.Next(stop);
        Task painting = Task.CompletedTask;
        for (int index = 0; index < scenes.Length; index++)
        {
            await (index == 0 ? book.Prepare(scenes[0], stop) : painting);
            log.LogNum(index + 1);
            caption.Typed = 0;
            await book.TurnPage(story.playbackSpeed, stop);
            if (index == 0)
                RevealCaption();
            await Type(story.showCaptions ? story.captions.ElementAtOrDefault(index) : null, stop);
            // Painting can drop frames, which shows least while the player reads.
            if (index + 1 < scenes.Length)
                painting = book.Prepare(scenes[index + 1], stop);
            else
                log.LogShowContinue();
            continueMark.Active = true;
            await Wait(ReadingSeconds, stop);
            continueMark.Active = false;
        }
        if (!isHurried)
            await Wait(
                story.showCaptions || story.autoHide ? ClosingSeconds : float.MaxValue,
                stop
            );
        if (isHurried)
            log.LogOnPressedContinue();
    }

    void RevealCaption()
    {
        darkness.Active = false;
        captionSheet.FadeTo(1, PauseBeforeCaption);
    }

    async Task Type(string? term, CancellationToken stop)
    {
        if (term == null)
            return;
        caption.Term = term;
        var typing = caption.Type(SecondsPerLetter).After(PauseBeforeCaption);
        (typing.Speed, isHurried) = (story.playbackSpeed, false);
        await Frames.Until(() => isHurried || typing.IsOver, stop);
        typing.Complete();
    }

    Task Wait(float seconds, CancellationToken stop)
    {
        isHurried = false;
        double end = Clock.Now + seconds / story.playbackSpeed;
        return Frames.Until(() => isHurried || Clock.Now >= end, stop);
    }
}
