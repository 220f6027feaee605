using SkiaSharp;

namespace Morvellan.Tests;

public sealed class PictureTests : IDisposable
{
    readonly Headless game = new();
    readonly LogLines log = new();

    public void Dispose() => log.Dispose();

    static bool IsEmpty(Bitmap bitmap)
    {
        using var pixels = SKBitmap.FromImage(bitmap.Image);
        return pixels.Pixels.All(pixel => pixel.Alpha == 0);
    }

    [Fact]
    public void Every_picture_can_be_drawn_small_and_large()
    {
        foreach (var texture in Textures.All.ToArray())
        foreach (float size in (float[])[40, 200])
        {
            var box = SKRect.Create(size * texture.Proportion, size);
            var drawn = Bitmaps.Paint(box, 1, canvas => texture.Paint(canvas, (box.Width, size)));
            Assert.False(IsEmpty(drawn), texture.Path);
        }
        Assert.Empty(log.Complaints);
    }

    [Fact]
    public void A_missing_picture_shows_a_placeholder_and_is_reported_once()
    {
        var path = $"Relic/{Guid.NewGuid()}";
        Assert.Null(Textures.Find(path));
        game.Open(new Picture(path) { Size = (99, 99) }, new Picture(path) { Size = (50, 50) });
        game.Step();
        using var screen = SKBitmap.FromImage(game.Picture());
        Assert.NotEqual(0, screen.GetPixel(8, 8).Alpha);
        Assert.Contains(path, Assert.Single(log.Complaints));
    }

    [Theory]
    [InlineData("""{ "Icon": "no-such-icon", "Colours": "Red" }""", "no-such-icon")]
    [InlineData("""{ "Icon": "potato", "Colours": "#FF0000" }""", "3 colours")]
    [InlineData("""{ "Icon": "potato", "Colours": "Reddish" }""", "Reddish")]
    [InlineData("""{ "Icon": "potato" }""", "Colours")]
    [InlineData("""{ "Icon": "potato", "Colour": "Red", "Colours": "Red" }""", "Colour")]
    [InlineData("7", "")]
    [InlineData("null", "")]
    public void A_broken_row_is_reported_with_its_path_and_left_out(string row, string reason)
    {
        Textures.Read(
            (
                "test.json",
                $$"""{ "Test/Broken": {{row}}, "Test/Whole": { "Icon": "potato", "Colours": "Red" } }"""
            )
        );
        Assert.Null(Textures.Find("Test/Broken"));
        Assert.NotNull(Textures.Find("Test/Whole"));
        string complaint = Assert.Single(log.Complaints);
        Assert.Contains("Test/Broken", complaint);
        Assert.Contains(reason, complaint);
    }

    [Theory]
    [InlineData("{ \"Test/Cut\": ")]
    [InlineData("[1]")]
    public void A_broken_table_leaves_the_others(string json)
    {
        Textures.Read(
            ("broken.json", json),
            ("whole.json", """{ "Test/Other": { "Icon": "potato", "Colours": "Red" } }""")
        );
        Assert.NotNull(Textures.Find("Test/Other"));
        Assert.Contains("broken.json", Assert.Single(log.Complaints));
    }
}
