namespace MorvellanUI;

/// <summary>
/// Paints a box in two parts, so that its lid can fly. The origin of both is the middle of the rim.
/// </summary>
sealed record BoxLook(BoxLook.EShape Shape, RewardWrapping Wrapping)
{
    public enum EShape
    {
        Present,
        Chest,
        Basket,
    }

    const uint GoldHigh = 0xffe7a6,
        GoldLow = 0xe8940e;

    public static readonly BoxLook RedPresent = new(
        EShape.Present,
        new(Rgb(0xd83a44), Rgb(0x64122c), Rgb(0xffe27a))
    );

    static readonly RewardWrapping golden = new(Rgb(0xe8a01e), Rgb(0x7a3a0c), Rgb(0xffffe0));

    static readonly Dictionary<string, BoxLook> byBox = new()
    {
        ["runeBoxT1234"] = new(EShape.Chest, RewardWrapping.OfGrade(1)),
        ["runeBoxT12345"] = new(EShape.Chest, golden),
        ["runeBoxEtheric"] = new(EShape.Chest, RewardWrapping.Violet),
        ["runeBoxT3"] = new(EShape.Chest, RewardWrapping.OfGrade(2)),
        ["runeBoxT4"] = new(EShape.Chest, RewardWrapping.OfGrade(3)),
        ["runeBoxT5"] = new(EShape.Chest, RewardWrapping.Of(GradeTab.ColourOf(4))),
        ["snackBoxT1234"] = new(EShape.Basket, new(Rgb(0xc98a56), Rgb(0x6a3a1c), Rgb(0xffe3b0))),
        ["snackBoxT12345"] = new(EShape.Basket, RewardWrapping.OfGrade(4)),
        ["premiumBox"] = new(EShape.Present, RewardWrapping.Sapphire),
        ["ethericBox"] = new(EShape.Present, RewardWrapping.Violet),
    };

    SKColor Outline => Mix(Wrapping.Dark, Ink, .6f);

    public static BoxLook Of(string box) => byBox.GetValueOrDefault(box, RedPresent);

    public Node CreateBody() => new Prop(LayBody, new(-230, -24, 230, 250));

    public Node CreateLid() => new Prop(LayLid, new(-240, -190, 240, 84));

    /// <summary>The light that streams out of an open box.</summary>
    public static Node CreateLight() => new Prop(LayLight, new(-390, -400, 390, 380)) { Alpha = 0 };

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

    void LayBody(SceneryPainter painter)
    {
        float foot = Shape == EShape.Basket ? 156 : 176;
        var body = Poly((-194, 0), (194, 0), (foot, 220), (-foot, 220));
        Paper(painter, body, shade: .3f);
        switch (Shape)
        {
            case EShape.Present:
                Gild(painter, Box(-36, 0, 36, 220));
                foreach (var (x, y) in Pairs("-140 68  -84 106  -142 142  140 68  84 106  142 142"))
                    painter.Lit(Star(x, y, 17, 4, .42f), 14);
                break;
            case EShape.Chest:
                painter.Trace(
                    Lines("-200 78  200 78").Lines("-200 146  200 146"),
                    Outline.Fade(.5f),
                    4,
                    body
                );
                Gild(painter, Poly("-160 0  -116 0  -108 220  -150 220").Twin(0));
                Gild(painter, Box(-188, 198, 188, 226, 8).Box(-202, -8, 202, 22, 8));
                Gild(painter, Regular(0, 104, 62, 6, .12f));
                painter.Tint(Regular(0, 104, 45, 6, .12f), Outline);
                painter.Lit(Disc(0, 94, 15).Join(Poly("-6 96  6 96  12 132  -12 132")), 16);
                break;
            case EShape.Basket:
                for (int row = 0; row < 5; row++)
                for (int strip = row % 2; strip < 7; strip += 2)
                {
                    float step = 52 - row * 2.2f,
                        x = (strip - 3) * step;
                    var wicker = Box(
                        x - step * .58f,
                        28 + row * 38,
                        x + step * .58f,
                        60 + row * 38,
                        14
                    );
                    painter.Piece(wicker, Mix(Wrapping.Paper, Wrapping.Light, .5f), Wrapping.Paper);
                }
                Paper(painter, Box(-206, -8, 206, 26, 16), shade: 0);
                break;
        }
    }

    void LayLid(SceneryPainter painter)
    {
        switch (Shape)
        {
            case EShape.Present:
                var bow = Hand("M0 -34 C-30 -110 -130 -130 -122 -70 C-116 -34 -50 -30 0 -34 Z")
                    .Without(Oval(-72, -66, 28, 13, 24))
                    .Twin(0);
                painter.Tint(bow.Grown(8), Outline);
                Gild(painter, bow);
                Paper(painter, Box(-214, -36, 214, 36, 10), shade: 0);
                Gild(painter, Box(-40, -36, 40, 36).Box(-26, -64, 26, -30, 12));
                break;
            case EShape.Chest:
                var dome = Arch(new(-200, -150, 200, -8), 96, 4);
                Paper(painter, dome, shade: 0);
                painter.Trace(Lines("-200 -90  200 -90"), Outline.Fade(.5f), 4, dome);
                Gild(painter, Box(-160, -150, -116, -8).Twin(0).Combined(dome, SKPathOp.Intersect));
                painter.Tint(Box(-214, -44, 214, -2, 12), Outline);
                Gild(painter, Box(-208, -38, 208, -8, 8));
                Gild(painter, Box(-26, -44, 26, 34, 12));
                painter.Lit(Star(0, -94, 34, 4, .4f), 14);
                break;
            case EShape.Basket:
                var cloth = Hand(
                    "M-212 10 C-200 -150 200 -150 212 10 L160 52 L106 14 L54 62 L0 18 L-54 62 L-106 14 L-160 52 Z"
                );
                var knot = Oval(-44, -134, 46, 20, 32).Twin(0).Filled().Join(Disc(0, -112, 22));
                painter.Tint(cloth.Join(knot).Grown(8), Outline);
                painter.Piece(cloth, Cream, PageLow, 0, 4);
                for (int stripe = -2; stripe <= 2; stripe++)
                {
                    var check = Lines((stripe * 40, -120), (stripe * 100, 70))
                        .Lines((-220, stripe * 52 - 24), (220, stripe * 52 - 24));
                    painter.Trace(check, CoralLow.Fade(.55f), 24, cloth);
                }
                painter.Piece(knot, CoralHigh, CoralLow);
                break;
        }
    }

    void Paper(SceneryPainter painter, SKPath sheet, float shade)
    {
        var (paper, dark, _) = Wrapping;
        painter.Tint(sheet.Grown(8), Outline);
        painter.Piece(sheet, Mix(paper, dark, shade), Mix(paper, dark, .7f + shade), 0, 4);
    }

    static void Gild(SceneryPainter painter, SKPath sheet) =>
        painter.Piece(sheet, GoldHigh, GoldLow, .4f);
}
