namespace MorvellanUI;

/// <summary>
/// Covers the whole screen, swallows all touches and can show what the player is waiting for.
/// </summary>
[CoversScreen]
public sealed partial class BlockerProgress : Node
{
    readonly SKPaint overlay = new();
    readonly List<Scope> scopes = [];
    Scope? flagScope;
    float overlayAlpha = .8f;

    /// <summary>The downward offset of the texts.</summary>
    public float Offset
    {
        get => go.At.Y;
        set => go.At = (0, value);
    }

    public void SetText(string text, string top_text)
    {
        (progress.Text, topText.Text) = (text, top_text);
        (progress.Active, topText.Active) = (text != "", top_text != "");
        go.Paper.Active = progress.Active || topText.Active;
    }

    public void SetOverlayAlpha(float alpha) => overlayAlpha = alpha;

    public void ShowCountDown(bool show, float sec)
    {
        countDown.targetSecond = sec;
        countDown.Active = show;
    }

    public override bool Covers(Vec2 point) => true;

    internal Scope Raise(string text, string topText, float alpha, float offset)
    {
        var scope = new Scope(this, text, topText, alpha, offset);
        scopes.Add(scope);
        ShowTexts();
        return scope;
    }

    /// <summary>
    /// Replaces the one scope that stands for the flag of SetBlockInteraction. Also what lowers the
    /// blocker leaves its texts behind.
    /// </summary>
    internal void SetFlag(bool block, string text, string topText, float alpha, float offset)
    {
        flagScope?.Dispose();
        flagScope = Raise(text, topText, alpha, offset);
        if (!block)
            flagScope.Dispose();
    }

    /// <summary>
    /// The flag goes before the scopes: what it says, such as a maintenance, outlasts them.
    /// </summary>
    void ShowTexts()
    {
        Active = scopes.Count > 0;
        (scopes.Find(scope => scope == flagScope) ?? scopes.LastOrDefault())?.Apply();
    }

    internal sealed class Scope(
        BlockerProgress blocker,
        string text,
        string topText,
        float alpha,
        float offset
    ) : IDisposable
    {
        public void Apply()
        {
            blocker.SetText(text, topText);
            blocker.SetOverlayAlpha(alpha);
            blocker.Offset = offset;
        }

        public void Dispose()
        {
            if (blocker.scopes.Remove(this))
                blocker.ShowTexts();
        }
    }

    protected override void Draw(Canvas canvas)
    {
        overlay.Color = Colours.Ink.Fade(overlayAlpha * canvas.Alpha);
        canvas.Live.DrawRect(SKRect.Inflate(Bounds, Screen.Window.Width, 0), overlay);
    }
}

/// <summary>A label that counts down whole seconds, once.</summary>
public sealed class CountDown : Label
{
    float elapsed;
    int left;

    public event Action? onEnd;

    public float targetSecond { get; set; } = 5;

    /// <summary>The share of the time that has passed.</summary>
    public float Progress => MathF.Min(1, elapsed / targetSecond);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (elapsed > targetSecond)
            return;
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
