namespace MorvellanUI;

/// <summary>
/// Where a gained resource flies, and its scale at the start, the peak and the end.
/// </summary>
public sealed record AcquireAnimation(
    Node toObject,
    float fromScale = 1,
    float enlargedScale = 1.2f,
    float finalScale = 1
);

/// <summary>A copy of a picture that swells, flies to a counter and disappears.</summary>
public sealed class UIAcquireEffect(
    Picture fromObject,
    AcquireAnimation acquireAnimationInfo,
    float delay
) : Picture
{
    const float scaleDuration = 1,
        moveDuration = 1;

    /// <summary>A notice that has only just come up is not laid out before this.</summary>
    protected override void OnStart()
    {
        var (target, fromScale, enlargedScale, finalScale) = acquireAnimationInfo;
        (Texture, Size, Scale) = (fromObject.Texture, fromObject.Extent, Vec2.One * fromScale);
        At = fromObject.PointIn(Parent!, Size / 2);
        var counter = target.PointIn(Parent!, target.Extent / 2);
        new Sequence()
            .Wait(delay)
            .Append(this.ScaleTo(enlargedScale, scaleDuration))
            .Append(this.MoveTo(counter, moveDuration, Ease.CubicInOut))
            .Join(this.ScaleTo(finalScale * target.Width / Width, moveDuration, Ease.CubicInOut))
            .OwnedBy(this)
            .Then(() => target.Punch((.3f, .3f), .3f, 3))
            .Then(Destroy);
    }
}
