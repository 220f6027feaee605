/*
 * Lays three sheets of cloud over the lower part of a picture, each a step lower and darker than
 * the last, with blinking eyes on them. For each entry of the table, Lay cuts an outline with
 * Cloud, paints it with LaySheet and then adds its Eyes. The sheets drift, but the eyes are
 * separate moving pieces and stay in place.
 */
using MorvellanEngine.Paper;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;
using static MorvellanEngine.Paper.Paints;
using static MorvellanEngine.Paper.Scissors;
using static MorvellanUI.Places.Motion;

namespace MorvellanUI.Places;

/// Black mist: three sheets of cloud with cold edges, and something that looks out of them.
public static class Mist
{
    /// <summary>
    /// Sheets are listed from far to near. The Y of an eye pair is measured down from the top of
    /// its sheet.
    /// </summary>
    static readonly (uint Paper, (float X, float Y, float Size)[] Eyes)[] sheets =
    [
        (0x4a3f66, [(190, -8, 14), (930, -6, 12)]),
        (0x322a4e, [(420, 6, 11), (770, 0, 15)]),
        (0x1c1834, [(236, 34, 12), (600, 42, 16), (935, 30, 11)]),
    ];

    /// covers everything below this height
    public static void Lay(Pile pile, float y)
    {
        // A sheet's eyes are added before the next sheet, whose puffs can then hide part of them.
        for (int i = 0; i < sheets.Length; i++)
        {
            var (paper, eyes) = sheets[i];
            // With y 1000 the sheets start at 1000, 1084 and 1168. Values used in the callbacks
            // are locals of this pass, because a captured i would be shared by all passes.
            float top = y + i * 84,
                nearness = i;
            var cloud = Cloud(top, 40 + i);
            pile.Moving(Drift(14, 11 + i * 3), pile =>
                LaySheet(pile, cloud, top, Rgb(paper), nearness)
            );
            foreach (var (x, down, size) in eyes)
                pile.Moving(Blink(4 + x % 5), pile => Eyes(pile, x, top + down, size));
        }
    }

    static SKPath Cloud(float top, int seed)
    {
        var random = new Random(seed);
        var cloud = Box(-80, top + 24, 1160, 1960);
        // The radius is set in the body before the step uses it. Steps of 1.05 radii keep
        // neighbours overlapping, as the next radius is at least 52.
        for (float x = -60, radius; x < 1150; x += radius * 1.05f)
        {
            radius = random.Between(52, 110);
            // Lifts the puffs towards the sides, by 54 at x 0 and not at all at x 540, so the bank
            // dips in the middle.
            float rise = MathF.Abs(x - 540) * .1f;
            cloud = cloud.Join(Disc(x, top + 30 - rise + random.Between(0, 26), radius));
        }
        return cloud;
    }

    static void LaySheet(Pile pile, SKPath cloud, float top, SKColor paper, float nearness)
    {
        var canvas = pile.Canvas;
        canvas.Shadow(cloud, -8, 18, .5f);
        var high = Mix(paper, Rgb(0xb8a0e0), .16f).Fade(nearness == 0 ? .9f : 1);
        using (var body = Vertical(top - 80, top + 330, high, paper))
            canvas.DrawPath(cloud, body);
        canvas.LitEdge(cloud, Rgb(0xcbb6f2, .55f - .1f * nearness), 2.6f);
    }

    static void Eyes(Pile pile, float x, float y, float size)
    {
        foreach (int side in (int[])[-1, 1])
            pile.Glow(x + side * size * 1.5f, y, size * 2.6f, 0xd8b4ff);
        // One eye is drawn in units of size, from .5 to 2.4 beside the centre, and mirrored around
        // x. Its middle is near 1.5, where the glows sit.
        var eye = Hand("M.5 .3 Q1.3 -.5 2.4 -.62 Q2.2 .7 .5 .3 Z", x, y, size);
        pile.Tint(eye.Twin(x), Rgb(0xfbeaff));
    }
}
