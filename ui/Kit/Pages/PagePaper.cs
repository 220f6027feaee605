/*
 * Paints the shared layers of cards, slots and windows straight onto a canvas, where each step
 * covers what was painted before it. Wrapper builds a whole card and ends with LitWindow, while
 * MistBank goes over a window that is already painted and clips itself to the same arch. The two
 * generic helpers lay out nodes instead, and return the node with its own type so that they can
 * close an initialiser.
 */
namespace MorvellanUI;

/// <summary>The layers that several cards and widgets are painted from.</summary>
static class PagePaper
{
    /// <summary>A coloured card on its foot, with a lit window.</summary>
    public static void Wrapper(
        this SKCanvas canvas,
        SKRect box,
        RewardWrapping wrapping,
        SKRect window,
        bool hasRays
    )
    {
        var (paper, dark, _) = wrapping;
        // The foot reaches the bottom of the box while the card laid over it stops 10 short, so a
        // strip of 10 shows below as the card's thickness. Its top starts 6 lower to stay behind
        // the card.
        var foot = Bitten(box with { Top = box.Top + 6 }, 18);
        canvas.Shadow(foot, 6, 8, .45f);
        canvas.Tint(foot, Mix(dark, paper, .25f));
        canvas.Lay(
            Bitten(box with { Bottom = box.Bottom - 10 }, 18),
            Mix(paper, SKColors.White, .12f),
            Mix(paper, dark, .4f),
            SKColors.White.Fade(.7f),
            strength: 0
        );
        canvas.LitWindow(window, wrapping, hasRays);
    }

    public static void LitWindow(
        this SKCanvas canvas,
        SKRect box,
        RewardWrapping wrapping,
        bool hasRays
    )
    {
        var (paper, dark, light) = wrapping;
        var arch = Arch(box, 60, 12);
        canvas.Save();
        canvas.ClipPath(arch, antialias: true);
        using var depth = Radial(
            box.MidX,
            box.MidY,
            box.Width * .72f,
            Mix(paper, light, .55f),
            Mix(paper, dark, .35f),
            dark
        );
        canvas.DrawRect(box, depth);
        if (hasRays)
            canvas.Tint(Rays(box.MidX, box.MidY, box.Width, 12, .24f), light.Fade(.2f));
        // The clip has to end before the edges are drawn. A rim is centred on its path, so the
        // outer 1.5 of its 3 would otherwise be cut away.
        canvas.Restore();
        canvas.LitEdge(arch, Ink.Fade(.4f), 5);
        canvas.Rim(arch, Mix(dark, Ink, .3f), 3);
    }

    /// <summary>Two rows of clouds along the bottom of a lit window.</summary>
    public static void MistBank(this SKCanvas canvas, SKRect window)
    {
        canvas.Save();
        // These arch numbers must match those in LitWindow, or the clouds would no longer follow
        // the window's shape.
        canvas.ClipPath(Arch(window, 60, 12), antialias: true);
        // Row 0 is centred 26 above the window's bottom and row 1 is centred 6 below it. The lower
        // row is painted second, so it stands in front.
        for (int row = 0; row < 2; row++)
        {
            var clouds = new SKPath();
            // The extra 54 makes up for the second row's shift of 26 to the left. In a window 400
            // wide, i runs from 0 to 8, so the last disc is centred at 432, or 406 when shifted,
            // and both rows reach the right edge.
            for (int i = 0; i * 54 < window.Width + 54; i++)
                clouds = clouds.Disc(
                    window.Left + i * 54 - row * 26,
                    window.Bottom - 26 + row * 32,
                    32 + i % 3 * 8
                );
            canvas.Lay(
                clouds.Filled(),
                Rgb(row == 0 ? 0x4a3f66u : 0x322a4eu),
                RewardWrapping.Misty.Dark,
                Rgb(0xb9a8e8, .6f),
                2,
                -3,
                5
            );
        }
        canvas.Restore();
    }

    /// <summary>The hollow of a slot, which is violet while the slot is locked.</summary>
    public static void Socket(this SKCanvas canvas, SKPath hollow, bool isLocked)
    {
        var (high, low) = isLocked
            ? (RewardWrapping.Misty.Paper, RewardWrapping.Misty.Dark)
            : (Rgb(0x1c4458), Ink);
        canvas.Lay(hollow, high, low, Cream.Fade(.5f), 2.5f, 6, 8, .5f);
    }

    /// <summary>The glowing frame behind what is chosen.</summary>
    public static void LampFrame(this SKCanvas canvas, SKPath frame)
    {
        // The order matters: the fill comes last and hides the inner half of the rim, which leaves
        // about 3 of its 6 showing around the frame.
        canvas.Glow(frame, LampLow, 12);
        canvas.Rim(frame, LampEdge, 6);
        canvas.Lay(frame, LampHigh, LampLow, SKColors.White, strength: 0);
    }

    public static void Stitch(this SKCanvas canvas, SKPath seam, SKColor colour)
    {
        using var thread = Line(colour, 3);
        using var stitches = SKPathEffect.CreateDash([10, 9], 0);
        thread.PathEffect = stitches;
        canvas.DrawPath(seam, thread);
    }

    public static void Rim(this SKCanvas canvas, SKPath sheet, SKColor colour, float width)
    {
        using var line = Line(colour, width);
        canvas.DrawPath(sheet, line);
    }

    /// <summary>
    /// The box gives only the centre; the radius alone sets the size, so the hexagon may be smaller
    /// or larger than the box.
    /// </summary>
    public static SKPath Hexagon(SKRect box, float radius) =>
        Regular(box.MidX, box.MidY, radius, 6, .12f);

    /// <summary>Stretches a node over its parent.</summary>
    public static T Filling<T>(this T node)
        where T : Node
    {
        node.Fill();
        return node;
    }

    /// <summary>
    /// Covers the page down to the bar at its foot, and not what a window taller than 16:9 shows below.
    /// </summary>
    public static T CoveringPage<T>(this T node)
        where T : Node
    {
        (node.Pivot, node.Size) = (Vec2.Zero, (Screen.Width, Screen.Height));
        return node;
    }
}
