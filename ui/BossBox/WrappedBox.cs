namespace MorvellanUI;

/// <summary>
/// The wrapped boss box, whose lid flies off. Its origin is the middle of its rim.
/// </summary>
sealed class WrappedBox : Node
{
    const float OpenSeconds = .45f,
        RestSeconds = .6f;

    [Allows(LayoutFault.Invisible, "The box shines only while it opens")]
    readonly Node light = BoxLook.CreateLight();
    readonly Node body = BoxLook.RedPresent.CreateBody(),
        lid = BoxLook.RedPresent.CreateLid();
    readonly Picture prize = new() { At = (0, 110), Size = (180, 180) };

    protected override Node[] Nodes => [light, prize, body, lid];

    public Task Open(string goods, CancellationToken token)
    {
        SoundPlayer.Instance?.PlaySFX(Sounds.Boom);
        prize.Path = $"Goods/{goods}";
        prize.MoveTo((0, -100), OpenSeconds);
        light.FadeTo(1, OpenSeconds);
        lid.MoveTo((300, -60), OpenSeconds);
        Tween
            .Run(OpenSeconds, t => (lid.Turn, lid.Scale) = (42 * t, Vec2.One * (1 - .14f * t)))
            .OwnedBy(lid);
        return Frames.Seconds(OpenSeconds + RestSeconds, token);
    }
}
