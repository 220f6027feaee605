using SkiaSharp;

namespace Morvellan.Tests;

/// <summary>
/// Looks at controls as they are drawn. A part is lit if it has a warm colour: "xx." is lit at its
/// left end and in its middle.
/// </summary>
public sealed class ControlTests : ScreenTest
{
    const int WarmColour = 10;

    static Slider Slider(float value) => new PaperSlider { Value = value };

    static ButtonGroup Group(int chosen)
    {
        var group = new ButtonGroup("", "", "");
        group.IsOn(chosen);
        return group;
    }

    public static TheoryData<string, Func<Node>> Controls =>
        new()
        {
            { "x..", () => Group(0) },
            { "..x", () => Group(2) },
            { "...", () => Slider(0) },
            { "xx.", () => Slider(.6f) },
            { "xxx", () => Slider(1) },
            { "...", () => new PaperToggle() },
            {
                "..x",
                () =>
                    new PaperToggle { IsOn = true }
            },
            {
                "...",
                () =>
                    new Bar { Size = (480, 60), Value = 0 }
            },
            {
                "xx.",
                () =>
                    new Bar { Size = (480, 60), Value = .67f }
            },
            {
                "xx.",
                () =>
                    new Progress(480) { Value = .67f }
            },
        };

    [Theory]
    [MemberData(nameof(Controls))]
    public void A_control_is_lit_where_its_value_stands(string lit, Func<Node> make)
    {
        var control = make();
        Show(control);

        Assert.Equal(lit, LitPartsOf(control));
    }

    [Fact]
    public void A_loss_is_seen_on_a_bar_before_it_is_gone()
    {
        var bar = new Bar { Size = (480, 60) };
        Show(bar);

        bar.Value = .34f;
        game.Step(2);
        Assert.Equal("xxx", LitPartsOf(bar));
        game.Run(1);

        Assert.Equal("x..", LitPartsOf(bar));
    }

    void Show(Node control)
    {
        control.At = (540, 960);
        game.Open(control);
        game.Run(1, frame: .1f);
    }

    string LitPartsOf(Node control)
    {
        using var image = game.Picture();
        using var pixels = SKBitmap.FromImage(image);
        var area = Screen.ToPixels.MapRect(control.ToScreen.MapRect(control.Bounds));
        return string.Concat(
            ((float[])[.08f, .4f, .92f])
                .Select(part =>
                    pixels.GetPixel((int)(area.Left + part * area.Width), (int)area.MidY)
                )
                .Select(pixel => pixel.Red - pixel.Blue > WarmColour ? 'x' : '.')
        );
    }
}
