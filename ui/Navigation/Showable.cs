namespace MorvellanUI;

public enum EVisibility
{
    NotVisible,
    Showing,
    Visible,
    Hiding,
}

/// <summary>
/// The base of views and popups: a node that is shown and hidden with an animation. It takes no
/// input while hiding.
/// </summary>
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

    /// <summary>True also during the show and hide animations.</summary>
    public bool IsVisible => Visibility != EVisibility.NotVisible;

    /// <summary>True from the start of showing until the start of hiding.</summary>
    public bool IsShown => Visibility is EVisibility.Showing or EVisibility.Visible;

    /// <summary>
    /// The length of the show animation at normal speed, in seconds of real time.
    /// </summary>
    public float ShowTime { get; set; } = .28f;
    public float HideTime { get; set; } = .16f;

    /// <summary>The factor by which showing and hiding are sped up.</summary>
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
