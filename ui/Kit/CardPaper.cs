/*
 * Paints a spell card's paper from five properties: element, reinforcement, form, window bottom
 * and divider. Paint works from the back to the front: border sheet, page, window, then the
 * optional gold and divider. The window is a clipped picture of its own, with a sky and a motif
 * chosen by the element, whose layers all go through PaintLayer. A new property that changes the
 * drawing must also enter BitmapKey.
 */
namespace MorvellanUI;

/// <summary>
/// The background of a spell card: a coloured border, the page, and an arched window with the
/// element's motif.
/// </summary>
[Paper]
sealed class CardPaper : Cutout
{
    public EElement Element
    {
        get;
        set => Change(ref field, value);
    }
    public bool IsReinforced
    {
        get;
        set => Change(ref field, value);
    }
    public CardForm Form
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// A y measured from the card's top, not the window's height: at 270 a full card's window is
    /// 270 - 26 = 244 high.
    /// </summary>
    public float WindowBottom
    {
        get;
        set => Change(ref field, value);
    } = 270;

    /// <summary>Whether a line stands below the spell's name.</summary>
    public bool HasDivider
    {
        get;
        set => Change(ref field, value);
    }

    public SKRect Window => new(Inset, Inset, Width - Inset, WindowBottom);

    float Inset => InsetOf(Form);

    static float InsetOf(CardForm form) =>
        form switch
        {
            CardForm.Full => 26,
            CardForm.Narrow => 18,
            _ => 12,
        };

    protected override float Margin => 64;

    /// <summary>
    /// The form enters only through its inset, so forms with the same inset share a key. That holds
    /// as long as Paint asks nothing of the form but its inset and whether it is Full, the only
    /// form with 26. A further distinction would need Form itself here.
    /// </summary>
    protected override object BitmapKey =>
        (Element, IsReinforced, InsetOf(Form), WindowBottom, HasDivider);

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        var (main, deep, _) = Element.Tones;
        var sheet = Bitten(Bounds, 24);
        canvas.Lay(sheet, main, Mix(main, deep, .65f), SKColors.White.Fade(.6f), 3, 12, 16, .55f);
        // The page is 12 smaller on each side, which leaves the sheet visible as the coloured
        // border.
        using (var page = Vertical(0, Height, Page, Page, PageLow))
            canvas.DrawPath(Bitten(SKRect.Inflate(Bounds, -12, -12), 20), page);
        // On a full card the arch follows the window's height up to a limit: a height of 244 gives
        // min(104, 109.8) = 104, and 200 gives 90. Other forms use a fixed 40.
        PaintWindow(
            canvas,
            Arch(Window, Form == CardForm.Full ? MathF.Min(104, Window.Height * .45f) : 40, 14)
        );
        if (IsReinforced)
            PaintGold(canvas);
        if (HasDivider)
            PaintDivider(canvas, Width / 2, WindowBottom + 88);
    }

    void PaintGold(SKCanvas canvas)
    {
        // On smaller cards the text comes closer to the corners.
        var (inset, radius) = Form == CardForm.Full ? (30, 15) : (28, 12);
        canvas.Tint(Regular(inset, Height - inset, radius, 4, .1f, .36f), Gold);
        canvas.Tint(Regular(Width - inset, Height - inset, radius, 4, .1f, .36f), Gold);
        // The line lies 18 inside the card, so it runs on the page, 6 in from the page's edge.
        using var line = Line(Gold, 4);
        canvas.DrawPath(Bitten(SKRect.Inflate(Bounds, -18, -18), 18), line);
    }

    /// <summary>Draws the divider below the spell's name.</summary>
    void PaintDivider(SKCanvas canvas, float x, float y)
    {
        var colour = Element.Tones.Main;
        using var line = Line(colour.Fade(.8f), 3);
        // The two strokes leave a gap of 28 around x, in which the small figure of radius 7
        // stands.
        canvas.DrawLine(x - 62, y, x - 14, y, line);
        canvas.DrawLine(x + 14, y, x + 62, y, line);
        canvas.Tint(Regular(x, y, 7, 4, .05f), colour);
    }

    void PaintWindow(SKCanvas canvas, SKPath window)
    {
        var (main, deep, light) = Element.Tones;
        var box = Window;
        // The motifs reach past the box on purpose, so that no cut edges show; the clip trims them
        // to the arch. The edge and frame are drawn after Restore, or the clip would cut off the
        // outer half of their strokes.
        canvas.Save();
        canvas.ClipPath(window, antialias: true);
        using (
            var sky = Radial(
                box.MidX,
                box.Top + box.Height * .46f,
                box.Width * .72f,
                Mix(light, main, .62f),
                Mix(main, deep, .45f),
                deep,
                Mix(deep, Ink, .6f)
            )
        )
            canvas.DrawRect(box, sky);
        // An element without a case here shows the bare sky.
        switch (Element)
        {
            case EElement.Red:
                PaintFlames(canvas, box);
                break;
            case EElement.Blue:
                PaintWaves(canvas, box);
                break;
            case EElement.Yellow:
                PaintRays(canvas, box);
                break;
            case EElement.Purple:
                PaintNight(canvas, box);
                break;
        }
        canvas.Restore();
        canvas.LitEdge(window, Ink.Fade(.5f), 5);
        using var frame = Line(Mix(deep, Ink, .4f), 3);
        canvas.DrawPath(window, frame);
    }

    /// <summary>Draws one layer of the window's motif. Nearer layers are darker.</summary>
    void PaintLayer(SKCanvas canvas, SKPath sheet, float darkness)
    {
        var (_, deep, light) = Element.Tones;
        // The shadow goes under the sheet and the lit edge over it, so this order matters.
        canvas.Shadow(sheet, -3, 6, .35f);
        canvas.Tint(sheet, Mix(deep, Ink, darkness));
        canvas.LitEdge(sheet, light.Fade(.35f), 1.6f);
    }

    void PaintFlames(SKCanvas canvas, SKRect box)
    {
        // The back row has 7 taller flames. The front row has 6, starts half a step further left
        // and is darker, .5 against .15, so the back tips show above it and between its flames.
        for (int row = 0; row < 2; row++)
        {
            int count = 7 - row;
            float step = box.Width / count,
                left = box.Left - (row == 0 ? 0 : step / 2),
                tall = box.Height * (row == 0 ? .34f : .2f);
            var flames = Cut(path =>
            {
                path.MoveTo(box.Left - 20, box.Bottom + 5);
                // Counting up to and including count adds one flame, which covers the right edge:
                // with the shifted row the last curve ends exactly there. Even flames have full
                // height and odd ones .66 of it.
                for (int i = 0; i <= count; i++)
                {
                    float x = left + i * step,
                        height = i % 2 == 0 ? tall : tall * .66f,
                        y = box.Bottom;
                    path.QuadTo(x - step * .45f, y - height * .25f, x + step * .12f, y - height);
                    path.QuadTo(
                        x + step * .02f,
                        y - height * .35f,
                        x + step * .5f,
                        y - height * .12f
                    );
                }
                path.LineTo(box.Right + 30, box.Bottom + 5);
                path.Close();
            });
            PaintLayer(canvas, flames, .15f + .35f * row);
        }
    }

    void PaintWaves(SKCanvas canvas, SKRect box)
    {
        float step = box.Width / 5;
        for (int row = 0; row < 3; row++)
        {
            // Each row lies a tenth of the height lower than the one behind it, and the middle one
            // is shifted by half a step, so its crests stand before the others' troughs.
            float left = box.Left - step + row % 2 * step / 2,
                y = box.Bottom - box.Height * (.3f - .1f * row);
            var waves = Box(box.Left, y, box.Right, box.Bottom + 5);
            // Five crests span the window. Seven are drawn, starting a step to the left, so that
            // the shifted row also covers both edges.
            for (int i = 0; i < 7; i++)
                waves = waves.Disc(left + (i + .5f) * step, y, step / 2);
            PaintLayer(canvas, waves.Filled(), .05f + .25f * row);
        }
    }

    void PaintRays(SKCanvas canvas, SKRect box)
    {
        // The same centre as the sky's gradient in PaintWindow; move both together, or the rays
        // leave their light.
        float y = box.Top + box.Height * .46f;
        canvas.Tint(Rays(box.MidX, y, box.Width, 14, .2f), Rgb(0xfff3b0, .3f));
        // The hills use fixed units from the box's edges, so they keep their height of about 30 to
        // 46 in any window.
        var hills = Blob(
            (box.Left - 40, box.Bottom - 34),
            (box.Left + 70, box.Bottom - 46),
            (box.MidX + 20, box.Bottom - 30),
            (box.Right - 60, box.Bottom - 44),
            (box.Right + 40, box.Bottom - 30),
            (box.Right + 40, box.Bottom + 40),
            (box.Left - 40, box.Bottom + 40)
        );
        PaintLayer(canvas, hills, .25f);
    }

    void PaintNight(SKCanvas canvas, SKRect box)
    {
        // The fixed seed gives the same stars at each repaint. Another draw from it, or a new
        // order of draws, changes the whole sky.
        var random = new Random(7);
        for (int i = 0; i < 16; i++)
        {
            float x = random.Between(box.Left, box.Right),
                y = random.Between(box.Top, box.Top + box.Height * .7f);
            var star = Regular(x, y, random.Between(3, 9), 4, .05f, .3f, turn: 0);
            canvas.Tint(star, Rgb(0xffe9ff, .75f));
        }
        // The radii are meant for a window 330 wide. There the last disc of the back row has its
        // centre at about 313 and reaches 353, past the right edge.
        float scale = box.Width / 330;
        for (int row = 0; row < 2; row++)
        {
            float x = box.Left - 30 + row * 24,
                y = box.Bottom - box.Height * (.16f - .09f * row);
            // The box starts 6 below the discs' centres and fills the space under them, so the
            // clouds have no gaps at the bottom.
            var clouds = Box(box.Left, y + 20, box.Right, box.Bottom + 9);
            foreach (float radius in (float[])[42, 58, 36, 64, 44, 54, 40])
            {
                clouds = clouds.Disc(x, y + 14, radius * scale);
                x += radius * 1.15f * scale;
            }
            PaintLayer(canvas, clouds.Filled(), .1f + .3f * row);
        }
    }
}
