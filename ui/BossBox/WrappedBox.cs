namespace MorvellanUI;

/// <summary>
/// The wrapped boss box, whose lid flies off. Its origin is the middle of its rim.
/// </summary>
sealed class WrappedBox : Node
{
    const float OpenSeconds = .45f,
        RestSeconds = .6f;

    static readonly SKColor outline = Rgb(0x3a0e18);

    readonly Prop light = new(LayLight, new(-390, -400, 390, 380)) { Alpha = 0 },
        body = new(LayBody, new(-210, -16, 210, 236)),
        lid = new(LayLid, new(-230, -140, 230, 56));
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

    static void LayLight(SceneryPainter painter)
    {
        painter.Glow(0, -10, 380, 0xfff0b0, .95f);
        using var beam = Vertical(-240, 0, LampHigh.Fade(0), Rgb(0xfffbe0, .95f));
        painter.Canvas.DrawPath(Poly("-184 0  -290 -240  290 -240  184 0"), beam);
        foreach (
            var (x, y, size) in Triples(
                "-320 -100 22  -304 32 14  120 -170 20  270 108 16  -150 -190 12"
            )
        )
            painter.Tint(Star(x, y, size, 4, .32f), Rgb(0xfffbe8));
    }

    static void LayBody(SceneryPainter painter)
    {
        var box = Poly("-194 0  194 0  176 220  -176 220");
        painter.Tint(box.Grown(8), outline);
        painter.Piece(box, 0xb8283a, 0x54102a, 0, 4);
        painter.Piece(Box(-36, 0, 36, 220), 0xffe7a6, 0xe8940e, .4f);
        foreach (var (x, y) in Pairs("-140 68  -84 106  -142 142  140 68  84 106  142 142"))
            painter.Lit(Star(x, y, 17, 4, .42f), 14);
    }

    static void LayLid(SceneryPainter painter)
    {
        var bow = Hand("M0 -34 C-30 -110 -130 -130 -122 -70 C-116 -34 -50 -30 0 -34 Z")
            .Without(Oval(-72, -66, 28, 13, 24))
            .Twin(0);
        var lid = Box(-214, -36, 214, 36, 10);
        painter.Tint(bow.Grown(8), outline);
        painter.Piece(bow, 0xffe7a6, 0xe8940e, 0, 3);
        painter.Tint(lid.Grown(9), outline);
        painter.Piece(lid, 0xd83a44, 0x84182e, 0, 4);
        painter.Piece(Box(-40, -36, 40, 36).Box(-26, -64, 26, -30, 12), 0xffe7a6, 0xe8940e, .4f);
    }
}
