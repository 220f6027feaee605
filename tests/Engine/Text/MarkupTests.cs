using SkiaSharp;

namespace Morvellan.Tests;

public class MarkupTests
{
    static readonly TextStyle style = new() { Size = 30 };

    static byte[] Render(string text, int letters = int.MaxValue)
    {
        var info = new SKImageInfo(400, 120);
        using var surface = SKSurface.Create(info);
        new Typeset(text, style, (400, 120)).Paint(surface.Canvas, letters);
        using var image = surface.Snapshot();
        using var pixels = image.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }

    [Theory]
    [InlineData("<color=yellow>7</color> damage", "<COLOR=#ffee5b>7</COLOR> damage")]
    [InlineData("<color=#FFEE5BFF>7</color>", "<color=#ffee5b>7</color>")]
    [InlineData("a<br>b", "a\r\nb")]
    [InlineData("<size=200%>a</size>b", "<size=60>a</size>b")]
    [InlineData("<size=0.5em>a</size>", "<size=15>a</size>")]
    [InlineData(
        "<size=60>a<color=red>b</size>c</color>",
        "<size=60>a</size><color=red><size=60>b</size>c</color>"
    )]
    [InlineData("<sprite name=key>5", "<sprite name=\"key\">5")]
    [InlineData("<nobr>12</nobr>", "12")]
    [InlineData("1/<nobr><color=red>2</color></nobr> left", "<color=red>1/2</color> left")]
    [InlineData("<nobr><color=red>20</color></nobr>% more", "<color=red>20%</color> more")]
    [InlineData("The <b>moth</b>'s lamp", "The <b>moth</b>’s lamp")]
    public void Tags_that_mean_the_same_look_the_same(string text, string same)
    {
        Assert.Equal(Render(same), Render(text));
        Assert.NotEqual(Render(""), Render(text));
    }

    [Theory]
    [InlineData("<b>ab</b> c", "ab c")]
    [InlineData("구슬을 <nobr>1/2</nobr>개", "구슬을 1/2개")]
    [InlineData("a <foo> < b", "a <foo> < b")]
    [InlineData("<color=nonsense>a", "<color=nonsense>a")]
    [InlineData("<size=-1>", "<size=-1>")]
    [InlineData("</color>a</size>", "a")]
    public void Unknown_tags_are_shown_as_text(string text, string shown)
    {
        Assert.Equal(shown, Markup.Plain(text));
        Assert.Equal(shown.Length, new Typeset(text, style).Letters);
    }

    [Theory]
    [InlineData("<size=300%>Ann")]
    [InlineData("<sprite name=gold>")]
    [InlineData("{[NAME]}<<b>")]
    [InlineData("Ann")]
    public void Escaped_player_text_is_shown_literally(string text)
    {
        string shown = Terms.Fill(
            Markup.Escape(text),
            new Node { Components = [Named("NAME", "Bob")] }
        );
        Assert.Equal(text, Markup.Plain(shown));
    }

    static TextParameters Named(string name, string value)
    {
        var parameters = new TextParameters();
        parameters.Set(name, value);
        return parameters;
    }

    [Fact]
    public void Half_typed_text_keeps_its_colours_and_places() =>
        Assert.Equal(
            Render("Hi <color=red>yo</color>"),
            Render("Hi <color=red>you</color> all", 5)
        );

    [Theory]
    [InlineData("구슬을 뽑습니다", "뽑습니다")]
    [InlineData("구슬을 12개는", "구슬을")]
    [InlineData("at <nobr>3 of 4</nobr>", "3 of 4")]
    public void Lines_end_between_words(string text, string longest)
    {
        float width = new Typeset(longest, style).Size.X;
        var wrapped = new Typeset(text, style, (width + 2, 0));
        Assert.Equal(width, wrapped.Size.X, .5f);
        Assert.Equal(new Typeset("a\nb", style).Size.Y, wrapped.Size.Y);
    }

    [Theory]
    [InlineData("Leave the rest", 300, 40, 30)]
    [InlineData("Leave the rest of it", 200, 40, 22)]
    [InlineData("Incomprehensibilities", 250, 200, 24)]
    [InlineData("Incomprehensible\u00a0+", 250, 200, 26)]
    public void Text_shrinks_until_it_fits(string text, float width, float height, float size)
    {
        var fitted = new Typeset(text, style with { MinSize = 10 }, (width, height));
        var expected = new Typeset(text, style with { Size = size });
        Assert.InRange(fitted.Size.X, 1, width);
        Assert.InRange(fitted.Size.Y, expected.Size.Y - 2, expected.Size.Y + 2);
    }

    [Fact]
    public void Text_too_long_for_its_smallest_size_ends_inside_its_box()
    {
        string text = string.Concat(Enumerable.Repeat("spell book ", 50));
        var cut = new Typeset(text, style with { MinSize = 20 }, (200, 80));
        Assert.InRange(cut.Size.Y, 40, 80);
        var twoLines = new Typeset(text, style with { MaxLines = 2 }, (200, 0));
        Assert.Equal(new Typeset("a\nb", style).Size.Y, twoLines.Size.Y);
    }

    [Theory]
    [InlineData("a")]
    [InlineData("kettle")]
    public void A_last_word_does_not_stand_alone(string last)
    {
        float width = new Typeset("moth lamp page soup", style).Size.X;

        var wrapped = new Typeset($"moth lamp page soup {last}", style, (width + 2, 0));

        Assert.Equal(new Typeset($"moth lamp page\nsoup {last}", style).Size, wrapped.Size);
    }

    [Fact]
    public void Outlines_and_overhanging_letters_are_inside_its_area()
    {
        var typeset = new Typeset("jf웅", style with { Face = Fonts.Title, Outline = 5 }, (0, 0));
        var area = SKRect.Inflate(typeset.Area, 20, 20);
        using var surface = SKSurface.Create(new SKImageInfo((int)area.Width, (int)area.Height));
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.ClipRect(typeset.Area, SKClipOperation.Difference);
        typeset.Paint(surface.Canvas);
        using var image = surface.Snapshot();
        using var pixels = image.PeekPixels();
        Assert.Equal(-1, pixels.GetPixelSpan().IndexOfAnyExcept((byte)0));
    }

    [Fact]
    public void Typing_takes_its_time_and_can_be_completed()
    {
        var game = new Headless();
        var label = new Label { Text = "<color=red>0123456789</color>" };
        game.Open(label);
        var typing = label.Type(.1f);
        game.Run(1.45f);
        Assert.InRange(label.Typed, 4, 5);
        typing.Complete();
        Assert.Equal((10, true), (label.Typed, typing.IsOver));
    }

    [Fact]
    public void A_counter_ends_at_its_target()
    {
        var game = new Headless();
        var label = new Label();
        game.Open(label);
        label.Count(200, 237, .5f, number => $"{number} gold");
        game.Run(.2f);
        Assert.InRange(int.Parse(label.Text.Split(' ')[0]), 205, 236);
        game.Run(.4f);
        Assert.Equal("237 gold", label.Text);
    }
}
