using SkiaSharp;

namespace Morvellan.Tests;

public sealed class BlendingTests
{
    readonly Headless game = new();

    /// <summary>The odd widths leave pixels beyond the last whole vector of a row.</summary>
    [Theory]
    [InlineData(30, 31, 1)]
    [InlineData(30, 203, 1)]
    [InlineData(30, 203, .4f)]
    [InlineData(-70, 203, 1)]
    [InlineData(1000, 203, .4f)]
    public void A_widened_cutout_looks_like_one_painted_whole(float x, float width, float alpha)
    {
        game.Open(
            new Band
            {
                Pivot = Vec2.Zero,
                At = (x, -10),
                Size = (width, 60),
                Alpha = alpha,
            }
        );
        using var drawn = new SKBitmap(Screen.Width, 80);
        using var painted = new SKBitmap(Screen.Width, 80);
        using (var surface = SKSurface.Create(drawn.PeekPixels()))
        {
            surface.Canvas.Clear(SKColors.Teal);
            Loop.Draw(surface.Canvas);
        }
        using (var canvas = new SKCanvas(painted))
        {
            canvas.Clear(SKColors.Teal);
            canvas.Translate(x, -10);
            using var faded = Paints.Fill(SKColors.White.Fade(alpha));
            canvas.SaveLayer(faded);
            Band.PaintIn(canvas, SKRect.Create(width, 60));
            canvas.Restore();
        }

        AssertAlike(drawn, painted);
    }

    [Fact]
    public void A_widened_cutout_keeps_its_ends_when_it_is_scaled_in_a_small_window()
    {
        var small = new Headless(540, 960);
        small.Open(
            new Band
            {
                Pivot = Vec2.Zero,
                Size = (203, 60),
                Scale = (2, 2),
            }
        );
        using var drawn = new SKBitmap(540, 960);
        using (var surface = SKSurface.Create(drawn.PeekPixels()))
        {
            surface.Canvas.Clear(SKColors.Teal);
            Loop.Draw(surface.Canvas);
        }

        // The band begins 9 units from its left.
        Assert.Equal(SKColors.Teal, drawn.GetPixel(6, 10));
        Assert.NotEqual(SKColors.Teal, drawn.GetPixel(12, 10));
    }

    [Fact]
    [MayLog("torn")]
    public void A_node_that_fails_to_draw_changes_no_other()
    {
        game.Open(
            new Torn(),
            new Drawing(static (canvas, _) => canvas.Clear(SKColors.Red))
            {
                Pivot = Vec2.Zero,
                Size = (50, 50),
            }
        );
        using var drawn = new SKBitmap(Screen.Width, 80);
        using (var surface = SKSurface.Create(drawn.PeekPixels()))
        {
            surface.Canvas.Clear(SKColors.Teal);
            Loop.Draw(surface.Canvas);
        }

        Assert.Equal(SKColors.Red, drawn.GetPixel(20, 20));
    }

    [Theory]
    [InlineData(0, 1.3f)]
    [InlineData(25, .8f)]
    [InlineData(200, 2)]
    public void A_turned_bitmap_looks_as_the_drawing_library_draws_it(float degrees, float scale)
    {
        var box = new SKRect(-30, -30, 31, 30);
        var bitmap = Bitmaps.Paint(
            box,
            1,
            static canvas =>
            {
                using var paint = Paints.Radial(4, 0, 24, SKColors.Orange, SKColors.Blue.Fade(0));
                canvas.DrawPaint(paint);
            }
        );
        var matrix = SKMatrix
            .CreateScaleTranslation(scale, scale, 15, 50)
            .PreConcat(SKMatrix.CreateRotationDegrees(degrees));
        using var drawn = new SKBitmap(90, 80);
        using var painted = new SKBitmap(90, 80);
        drawn.Erase(SKColors.Teal);
        painted.Erase(SKColors.Teal);

        using (var surface = SKSurface.Create(drawn.PeekPixels()))
            new Canvas(surface.Canvas, matrix, SKRect.Create(90, 80)).Draw(bitmap);
        using (var canvas = new SKCanvas(painted))
        {
            canvas.SetMatrix(matrix);
            canvas.DrawImage(bitmap.Image, box, new SKSamplingOptions(SKFilterMode.Linear));
        }

        AssertAlike(drawn, painted);
    }

    static void AssertAlike(SKBitmap drawn, SKBitmap painted) =>
        Assert.InRange(drawn.Bytes.Zip(painted.Bytes, (a, b) => Math.Abs(a - b)).Max(), 0, 4);

    sealed class Torn : Node
    {
        protected override void Draw(Canvas canvas)
        {
            canvas.Blend = SKBlendMode.Plus;
            throw new InvalidOperationException("torn");
        }
    }

    sealed class Band : WideCutout
    {
        protected override float EndWidth => 20;

        public static void PaintIn(SKCanvas canvas, SKRect box)
        {
            using var paint = Paints.Vertical(20, 50, SKColors.Orange, SKColors.Blue.Fade(0));
            canvas.DrawRect(box with { Left = 9 }, paint);
            using var end = Paints.Fill(SKColors.Red.Fade(.5f));
            canvas.DrawRect(box with { Left = box.Right - 13 }, end);
        }

        protected override void Paint(SKCanvas canvas, SKRect box) => PaintIn(canvas, box);
    }
}
