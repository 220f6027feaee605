namespace MorvellanUI;

/// <summary>
/// Covers the whole screen, keeps all touches, and may say what the player is waiting for.
/// </summary>
public sealed partial class BlockerProgress : Node
{
    readonly SKPaint overlay = new();
    float overlayAlpha = .8f;

    /// <summary>how much lower its texts stand</summary>
    public float Offset
    {
        get => go.At.Y;
        set => go.At = (0, value);
    }

    public void SetText(string text, string top_text)
    {
        (progress.Text, topText.Text) = (text, top_text);
        paper.Active = text != "" || top_text != "";
    }

    public void SetOverlayAlpha(float alpha) => overlayAlpha = alpha;

    public void ShowCountDown(bool show, float sec)
    {
        countDown.targetSecond = sec;
        countDown.Active = show;
    }

    public override bool Covers(Vec2 point) => true;

    protected override void Draw(Canvas canvas)
    {
        overlay.Color = Colours.Ink.Fade(overlayAlpha * canvas.Alpha);
        canvas.Live.DrawRect(SKRect.Inflate(Bounds, Screen.Window.Width, 0), overlay);
    }
}

/// <summary>A text that counts the seconds down.</summary>
public sealed class CountDown : Label
{
    float elapsed;
    int left;

    public event Action? onEnd;

    public float targetSecond { get; set; } = 5;

    protected override void OnEnable()
    {
        base.OnEnable();
        elapsed = 0;
        left = -1;
    }

    protected override void OnUpdate()
    {
        if (elapsed > targetSecond)
            return;
        elapsed += Clock.RealDelta;
        int now = (int)MathF.Ceiling(MathF.Max(0, targetSecond - elapsed));
        if (now != left)
            Text = $"{left = now}";
        if (elapsed > targetSecond)
            onEnd?.Invoke();
    }
}
