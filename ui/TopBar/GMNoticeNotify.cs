namespace MorvellanUI;

/// <summary>Lets a banner rest each time it is enabled, then rise and switch itself off.</summary>
public sealed class GMNoticeNotify : Component
{
    Vec2 orgLocalPosition;
    Tween? rising;

    protected override void OnCreate() => orgLocalPosition = Owner.At;

    protected override void OnEnable()
    {
        Owner.At = orgLocalPosition;
        rising = Owner.MoveBy((0, -120), 1).After(3).Then(() => Owner.Active = false);
    }

    protected override void OnDisable() => rising?.Kill();
}
