/*
 * Draws the ink's shapes for a scene and the face they share. Giant, Drop and Inkwell give Figure
 * a callback that draws around a foot at the origin, so placing, flipping and swaying are settled
 * there. MistBank paints straight in the picture's coordinates, and MistFace has to be called
 * after it, or the bank would cover the face. Within a shape, paint goes from back to front. Faces
 * come from InkFace, which calls InkEye for both eyes and lets the mood choose the parts.
 */
namespace MorvellanUI;

/// <summary>
/// A mood without arms of its own in InkFace and InkEye gets the defaults: the broad grin without
/// tongue or teeth, and round open eyes.
/// </summary>
enum InkMood
{
    Hungry,
    Curious,
    Sad,
    Glad,
}

// The ink in its four shapes: a giant, a bank of mist, a drop, and shut in its well.
partial class StoryStage
{
    /// <summary>
    /// Ordered from the lightest paper to the darkest. Billow and MistBank index it by painting
    /// order, so the layer in front is the darkest.
    /// </summary>
    static readonly (uint High, uint Low)[] inkPapers =
    [
        (0x6a5a92, 0x4a3f66),
        (0x483c70, 0x322a4e),
        (0x2e2650, 0x1c1834),
    ];

    static readonly SKColor inkLight = Rgb(0xc89cff, .85f);

    /// <summary>The ink, risen from a point and bent to the right.</summary>
    public void Giant(
        float x,
        float scale,
        InkMood mood,
        bool flipped = false,
        bool holdsPage = false
    ) =>
        Figure(
            x,
            Footing,
            flipped,
            giant =>
            {
                giant.Canvas.Scale(scale);
                // The giant is drawn with its foot at (330, 1410), and this brings that point to
                // the figure's origin. It follows Scale so that the offset shrinks along with the
                // shape: at a scale of 1 the head joint (560, 520) lands 230 right of the foot and
                // 890 above it.
                giant.Canvas.Translate(-330, -1410);
                giant.Piece(
                    Blob(
                        "200 1424  262 1392  330 1378  420 1386  474 1408  430 1428  400 1446  330 1444  240 1448"
                    ),
                    0x322a4e,
                    0x1c1834,
                    .3f
                );
                Billow(
                    giant,
                    0,
                    "330 1390 26  250 1250 70  130 1060 120  110 820 160  220 580 190  420 460 210  560 520 170"
                );
                Billow(
                    giant,
                    1,
                    "330 1396 22  262 1256 52  160 1070 92  150 830 124  250 620 160  430 530 190  560 590 150"
                );
                if (holdsPage)
                {
                    // The page comes before the arm, so that the hand lies over it, and both come
                    // before the last billow, which then hides the root of the arm at the
                    // shoulder.
                    giant.Put(page => new EventStage(page).Page(0, 0, 14), 780, 690, 2.2f);
                    giant.Piece(
                        Strip(
                                "200 900 130  350 890 76  500 850 52  630 846 42  722 820 34  764 750 28"
                            )
                            .Join(Disc(766, 746, 22)),
                        0x483c70,
                        0x2e2650
                    );
                }
                Billow(
                    giant,
                    2,
                    "330 1402 18  274 1262 34  186 1080 60  186 850 86  280 670 124  430 600 160  520 630 134"
                );
                giant.Put(face => InkFace(face, mood), 456, 590);
            },
            degrees: .6f
        );

    /// <summary>The ink as a bank of mist that lies across the book, with eyes in it.</summary>
    public void MistBank(float top)
    {
        for (int i = 0; i < 3; i++)
        {
            // The banks start 1 / 3.4 of the way to Footing apart: with a top of 700 they start at
            // about 700, 913 and 1126.
            var bank = StorySetting.CloudBank(
                top + i * (Footing - top) / 3.4f,
                104 - i * 14,
                i + 2
            );
            // Only the front bank gets this row of discs along Footing. They stand 90 apart with a
            // radius of 58, so neighbours overlap, and x * 7 % 24 lowers them by 0, 6, 12 and 18
            // in turn.
            if (i == 2)
                for (int x = 0; x <= Scenery.Width; x += 90)
                    bank = bank.Join(Disc(x, Footing + x * 7 % 24, 58));
            painter.Piece(bank, inkPapers[i].High, inkPapers[i].Low, .5f, 3);
        }
    }

    /// <summary>The ink's face, looking out of the mist.</summary>
    public void MistFace(float x, float y, float scale, InkMood mood) =>
        Floating(x, y, mist => mist.Put(face => InkFace(face, mood), x, y, scale));

    /// <summary>The ink as a drop, 300 units high at a scale of 1.</summary>
    public void Drop(
        float x,
        float scale,
        InkMood mood,
        bool flipped = false,
        float on = Footing
    ) =>
        Figure(
            x,
            on,
            flipped,
            drop =>
            {
                drop.Canvas.Scale(scale);
                drop.Glow(0, -120, 240, 0xc89cff);
                // The control points at 34 pull the lower curve down to (6 * 34 - 2 * 100) / 8,
                // about 0, so the drop rests on its foot line.
                var body = Hand(
                    "M30 -310 C10 -230 130 -200 130 -100 C130 34 -130 34 -130 -100 C-130 -200 -50 -280 30 -310 Z"
                );
                drop.Canvas.Lantern(body, new(0x6a5aa8, 0x241c48, 0xcbb6f2), 8);
                drop.Put(face => InkFace(face, mood), 0, -126, .62f);
            },
            degrees: 2.5f
        );

    /// <summary>The inkwell, 330 units high at a scale of 1. Without a mood it is empty.</summary>
    public void Inkwell(float x, float scale, InkMood? mood, float turn = 0, float on = Footing) =>
        Figure(
            x,
            on,
            false,
            well =>
            {
                well.Canvas.Scale(scale);
                well.Canvas.RotateDegrees(turn);
                var glass = Hand(
                    "M-130 0 C-190 -120 -150 -226 -66 -246 L-66 -300 L66 -300 L66 -246 C150 -226 190 -120 130 0 Z"
                );
                well.Canvas.Lantern(glass, new(0xd8f6fc, 0x5aa8c8, 0xffffff), 9);
                // Null leaves out both ink and face, and the sway below becomes 0, so an empty
                // well stands still. The highlight and the lid follow in either case, over the
                // ink.
                if (mood is { } awake)
                {
                    var ink = Hand(
                        "M-116 -18 C-150 -90 -146 -150 -124 -186 Q-60 -214 0 -194 T124 -186 C146 -150 150 -90 116 -18 Z"
                    );
                    well.Piece(ink, 0x483c70, 0x1c1834, 0);
                    well.Put(face => InkFace(face, awake), 0, -122, .62f);
                }
                well.Trace(Hand("M-128 -150 Q-116 -206 -70 -222"), SKColors.White.Fade(.85f), 12);
                well.Canvas.Lantern(Box(-88, -332, 88, -284, 12), MonsterPapers.Gold, 8);
            },
            degrees: mood == null ? 0 : 1.2f
        );

    /// <summary>Draws puffs along a bent line, given as triples of x, y and radius.</summary>
    static void Billow(SceneryPainter painter, int paper, string spine)
    {
        // The seed depends on the paper alone, so a layer gets the same puffs whenever it is
        // painted, while the three layers differ.
        var (random, joints) = (new Random(paper + 1), Triples(spine));
        var cloud = Strip([.. joints.Select(joint => joint with { Item3 = joint.Item3 * 1.5f })]);
        foreach (var ((x0, y0, r0), (x1, y1, r1)) in joints.Zip(joints.Skip(1)))
        {
            float length = new Vec2(x1 - x0, y1 - y0).Length;
            // Steps are .6 of the mean radius, as a share of the segment. From (330, 1390, 26) to
            // (250, 1250, 70) the length is about 161 and the step .18, which gives six stops.
            // Neighbouring joints must lie apart, because length is a divisor.
            for (float along = 0; along <= 1; along += (r0 + r1) * .3f / length)
            {
                float reach = float.Lerp(r0, r1, along);
                // Puffs sit in pairs at right angles to the line, .55 of the reach to each side.
                // Where the reach is 44 or less there are none, and the strip alone forms the thin
                // tail.
                foreach (float side in reach > 44 ? Numbers("-.55 .55") : [])
                    Puff(
                        float.Lerp(x0, x1, along) + side * reach * (y1 - y0) / length,
                        float.Lerp(y0, y1, along) - side * reach * (x1 - x0) / length,
                        reach
                    );
            }
        }
        var (x, y, head) = joints[^1];
        // Rings the last joint to round off the head. Eight steps of .8 radians end at 5.6, just
        // short of a full turn of 6.28.
        for (int i = 0; i < 8; i++)
            Puff(x + MathF.Cos(i * .8f) * head * .58f, y + MathF.Sin(i * .8f) * head * .58f, head);
        var (high, low) = inkPapers[paper];
        painter.Canvas.Lay(cloud.Filled(), Rgb(high), Rgb(low), Rgb(0xcbb6f2, .55f), 3, 8, 12, .4f);

        // Replaces the captured cloud with the joined shape, so every puff must be added before
        // Lay paints the whole as one sheet.
        void Puff(float x, float y, float reach) =>
            cloud = cloud.Join(Disc(x, y, reach * random.Between(.42f, .58f)));
    }

    static void InkFace(SceneryPainter painter, InkMood mood)
    {
        // The origin lies between the eyes, and InkEye relies on this: it tells left from right by
        // the sign of x.
        foreach (var (x, y, radius) in Triples("-62 -10 48  62 0 56"))
            InkEye(painter, mood, x, y, radius);
        var mouth = mood switch
        {
            InkMood.Curious => Oval(4, 100, 20, 24),
            InkMood.Sad => Strip("-44 122 6  0 100 18  48 126 6"),
            _ => Hand("M-88 76 C-30 96 40 100 92 86 C76 172 -70 168 -88 76 Z"),
        };
        painter.Canvas.Glow(mouth, inkLight, 14);
        painter.Piece(mouth, 0x9a68e0, 0xe0b8ff, 0, 0);
        // The tongue's oval reaches down to 180, but the grin ends near 148, so the intersection
        // keeps it within the lips.
        if (mood is InkMood.Hungry or InkMood.Glad)
            painter.Tint(Oval(6, 152, 50, 28).Combined(mouth, SKPathOp.Intersect), Rgb(0xff90bc));
        if (mood == InkMood.Hungry)
            painter.Tint(
                Poly("-64 82  -28 90  -48 124").Poly("26 93  62 90  44 128"),
                SKColors.White
            );
        if (mood == InkMood.Sad)
            painter.Piece(
                Hand("M104 56 C110 76 122 86 122 100 C122 122 86 122 86 100 C86 86 98 76 104 56 Z"),
                0xd8f4ff,
                0x6ab8f0,
                0
            );
    }

    static void InkEye(SceneryPainter painter, InkMood mood, float x, float y, float radius)
    {
        // A box wider than the eye, whose lower edge lies half a radius above the centre. Cutting
        // it away leaves a lowered lid; Hungry and Sad tilt it in opposite directions, and each
        // mirrors the tilt between the eyes.
        var lid = Box(x - 90, y - 130, x + 90, y - radius * .5f);
        var eye = mood switch
        {
            InkMood.Hungry => Disc(x, y, radius).Without(lid.Turned(x < 0 ? 8 : -4, x, y)),
            InkMood.Sad => Disc(x, y, radius).Without(lid.Turned(x < 0 ? -24 : 24, x, y)),
            InkMood.Glad => Disc(x, y + 10, radius)
                .Without(Oval(x, y + 46, radius * 1.15f, radius * 1.1f)),
            _ => Disc(x, y, radius),
        };
        painter.Canvas.Glow(eye.Grown(10), inkLight, 20);
        painter.Piece(eye, 0xffffff, 0xe8d0ff, 0, 0);
        // A glad eye is only the crescent left above the oval, about 31 thick at a radius of 48,
        // with no room for a pupil.
        if (mood == InkMood.Glad)
            return;
        // The pupil's far edge is .36 + .48 = .84 of the radius from the centre, so it stays
        // inside the round eye.
        painter.Tint(Disc(x + radius * .3f, y + radius * .2f, radius * .48f), Rgb(0x1c1834));
        painter.Tint(Disc(x + radius * .44f, y + radius * .04f, radius * .15f), SKColors.White);
    }
}
