namespace MorvellanUI;

public enum EVisibility
{
    NotVisible,
    Showing,
    Visible,
    Hiding,
}

/// <summary>What comes and goes as a whole: a view or a popup.</summary>
public abstract class Showable : Node
{
    CancellationTokenSource? untilHidden;
    Tween? motion;

    public event Action? ShowStarted,
        ShowFinished,
        HideStarted,
        HideFinished,
        VisibilityChanged;

    public EVisibility Visibility
    {
        get;
        private set
        {
            field = value;
            IgnoresInput = value == EVisibility.Hiding;
            VisibilityChanged?.Invoke();
        }
    }

    /// <summary>also while it is coming or going</summary>
    public bool IsVisible => Visibility != EVisibility.NotVisible;

    /// <summary>whether it stays: it neither goes nor has gone</summary>
    public bool IsShown => Visibility is EVisibility.Showing or EVisibility.Visible;

    /// <summary>seconds of real time that it takes at normal speed</summary>
    public float ShowTime { get; set; } = .28f;
    public float HideTime { get; set; } = .16f;

    /// <summary>how much faster than written it comes and goes</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// Cancelled when the screen starts to hide or is destroyed, and renewed when it is shown
    /// again. Pass it to every wait of the screen.
    /// </summary>
    public CancellationToken UntilHidden => Lifetime.Token;

    CancellationTokenSource Lifetime =>
        untilHidden ??= CancellationTokenSource.CreateLinkedTokenSource(Gone);

    protected abstract Tween Appear(float seconds);

    protected abstract Tween Disappear(float seconds);

    public void Show(bool instant = false)
    {
        if (untilHidden is { IsCancellationRequested: true })
        {
            untilHidden.Dispose();
            untilHidden = null;
        }
        Active = true;
        if (IsShown)
            return;
        Visibility = EVisibility.Showing;
        ShowStarted?.Invoke();
        Play(Appear, ShowTime, instant, OnShown);
    }

    public void Hide(bool instant = false)
    {
        if (IsDestroyed || !IsShown && !(instant && IsVisible))
            return;
        if (IsShown)
        {
            Visibility = EVisibility.Hiding;
            Log.Guard(Lifetime.Cancel);
            HideStarted?.Invoke();
        }
        Play(Disappear, HideTime, instant, OnHidden);
    }

    protected virtual void OnShown()
    {
        Visibility = EVisibility.Visible;
        ShowFinished?.Invoke();
    }

    protected virtual void OnHidden()
    {
        Visibility = EVisibility.NotVisible;
        Active = false;
        HideFinished?.Invoke();
    }

    void Play(Func<float, Tween> move, float seconds, bool instant, Action end)
    {
        motion?.Kill();
        motion = move(instant ? 0 : seconds / Speed).InRealTime().Then(end);
        if (instant)
            motion.Complete();
    }
}
