namespace MorvellanUI;

/// <summary>Darkens the screen around the focused node. It lets all touches through.</summary>
[CoversScreen]
public sealed class FocusOverlay : Node
{
    public const float DefaultAlpha = .5f;

    const float Round = 16;

    readonly SKRoundRect around = new(),
        hole = new();
    readonly SKPaint paint = new() { IsAntialias = true };
    Node? focus;

    public FocusOverlay()
    {
        Fill();
        Active = false;
    }

    /// <summary>The node that is not darkened, if the overlay is shown.</summary>
    public Node? Lit => Active && Darkness > 0 ? focus : null;

    /// <summary>Whether the overlay is still shown, but its node has left the screen.</summary>
    public bool IsLeftBehind => Active && focus is not { IsActive: true };

    /// <summary>The area that is not darkened, in screen coordinates.</summary>
    public SKRect Focus { get; private set; }

    /// <summary>The opacity of the overlay; a negative value selects the default.</summary>
    public float Darkness
    {
        get;
        set => field = value >= 0 ? value : DefaultAlpha;
    } = DefaultAlpha;

    public void SetupOverlay(Node focus, float darkness = -1)
    {
        this.focus = focus;
        Focus = focus.ToScreen.MapRect(focus.Bounds);
        Darkness = darkness;
        Active = true;
    }

    protected override void Draw(Canvas canvas)
    {
        around.SetRect(SKRect.Inflate(Bounds, Screen.Window.Width, 0));
        hole.SetRect(SKRect.Inflate(Focus, 6, 6), Round, Round);
        paint.Color = Colours.Ink.Fade(Darkness * canvas.Alpha);
        canvas.Live.DrawRoundRectDifference(around, hole, paint);
    }
}
