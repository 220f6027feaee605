namespace MorvellanCore;

/// <summary>Shows a sequence of pictures in a loop.</summary>
public class Animation_seq : Component
{
    public float fps = 24;
    public Texture[] frames = [];
    int frameIndex = -1;
    float elapsed;

    protected override void OnStart() => Show();

    protected override void OnUpdate()
    {
        Show();
        elapsed += Clock.Delta;
    }

    void Show()
    {
        int next = frames.Length == 0 ? -1 : (int)(elapsed * fps + .001f) % frames.Length;
        if (next != frameIndex)
            MorvellanCoreUtil.SetTexture(Owner, frames[next]);
        frameIndex = next;
    }
}

/// <summary>Spins its node about the vertical axis by scaling its width.</summary>
public class self_rollY : Component
{
    /// <summary>The speed in degrees per second.</summary>
    public float rotSpeed = 100;
    float angle,
        width;

    protected override void OnStart() => width = Owner.Scale.X;

    protected override void OnUpdate()
    {
        angle = (angle + rotSpeed * Clock.Delta) % 360;
        Owner.Scale = Owner.Scale with { X = width * MathF.Cos(angle * MathF.PI / 180) };
    }
}

/// <summary>
/// Drives a tween by the scroll position. The tween runs backwards only if GoBack is set.
/// </summary>
public class ScrollViewAnimation : Component
{
    public ScrollArea? scrollRect;
    public Tween? timelineDirector;
    public Node? content;
    public bool GoBack;
    float scrollHeight;

    protected override void OnEnable()
    {
        scrollHeight = (content?.Height ?? 0) - Screen.Height;
        float scale = (scrollRect?.Height ?? Screen.Height) / Screen.Height;
        Owner.At = Owner.At with { Y = 0 };
        Owner.Scale = (scale, scale);
        timelineDirector?.Speed = 0;
    }

    protected override void OnUpdate()
    {
        if (!scrollRect.Exists() || timelineDirector is not { } director)
            return;
        float time = scrollHeight * scrollRect.Normalised.Y / 60;
        director.Time = GoBack ? time : MathF.Max(time, director.Time);
    }
}
