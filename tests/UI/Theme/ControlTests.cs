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

    /// <summary>A piece of a track, laid down so that its upper end is on the left.</summary>
    static TrackLine Cord(int stepsAhead)
    {
        var line = new TrackLine(400) { Turn = -90 };
        line.Show("7", stepsAhead);
        return line;
    }

    /// <summary>A list of which a third is in view.</summary>
    static ScrollArea ScrolledTo(float part)
    {
        var list = new ScrollArea
        {
            Axes = Axes.Horizontal,
            Size = (480, 16),
            Content = new Node { Pivot = Vec2.Zero, Size = (3 * 480, 16) },
            Children = [new ScrollThumb { Colour = Colours.Lamp }],
        };
        list.ScrollTo((part * 2 * 480, 0));
        return list;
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
            { "xxx", () => Cord(stepsAhead: 0) },
            { "xx.", () => Cord(stepsAhead: 1) },
            { "...", () => Cord(stepsAhead: 2) },
            { "x..", () => ScrolledTo(0) },
            { ".x.", () => ScrolledTo(.4f) },
            { "..x", () => ScrolledTo(1) },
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

    [Fact]
    public void A_button_sinks_while_it_is_pressed()
    {
        var button = new PaperButton { Size = (480, 120), Text = "Press" };
        Show(button);
        float Height() => Headless.Middle(button.Find<Label>()!).Y;
        float before = Height();

        game.Press(Headless.Middle(button));
        game.Run(.3f);
        Assert.True(Height() > before + 4);

        game.Release(Headless.Middle(button));
        game.Run(.3f);
        Assert.Equal(before, Height(), tolerance: .1f);
    }

    /// <summary>Both are moved to whole pixels, which must be the same ones.</summary>
    [Fact]
    public void A_buttons_foot_shows_only_below_its_face()
    {
        Screen.Resize(546, 972);
        var (face, foot) = (SKColors.Lime, SKColors.Red);
        Show(new PaperButton { Size = (480, 120), Paper = new(face, face, foot, face) });

        using var image = game.Picture();
        using var pixels = SKBitmap.FromImage(image);
        Assert.DoesNotContain(
            Enumerable.Range(0, pixels.Width).Select(x => pixels.GetPixel(x, pixels.Height / 2)),
            pixel => pixel.Red * pixel.Alpha / 255 > 150
        );
    }

    [Theory]
    [InlineData("#228822", true)]
    [InlineData("#cc2222", false)]
    public void Good_is_green_and_bad_is_red_on_light_and_on_dark_paper(string tag, bool isGood)
    {
        foreach (var text in (SKColor[])[Colours.Text, Colours.Cream])
        {
            var tone = MorvellanEngine.Theme.Current.AdaptTagColour(
                new() { Colour = text },
                SKColor.Parse(tag)
            );
            Assert.Equal(isGood, tone.Green > tone.Red);
        }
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
