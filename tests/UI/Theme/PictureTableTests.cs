using SkiaSharp;

namespace Morvellan.Tests;

public sealed class PictureTableTests : IDisposable
{
    readonly LogLines log = new();

    // The rows below use the named colours of the real tables.
    public PictureTableTests() => PictureTable.Load();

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
        var textures = PictureTable.Read(
            (
                "test.json",
                $$"""{ "Test/Broken": {{row}}, "Test/Whole": { "Icon": "potato", "Colours": "Red" } }"""
            )
        );
        Assert.Equal("Test/Whole", Assert.Single(textures).Path);
        string complaint = Assert.Single(log.Complaints);
        Assert.Contains("Test/Broken", complaint);
        Assert.Contains(reason, complaint);
    }

    [Theory]
    [InlineData("{ \"Test/Cut\": ")]
    [InlineData("[1]")]
    public void A_broken_table_leaves_the_others(string json)
    {
        var textures = PictureTable.Read(
            ("broken.json", json),
            ("whole.json", """{ "Test/Other": { "Icon": "potato", "Colours": "Red" } }""")
        );
        Assert.Equal("Test/Other", Assert.Single(textures).Path);
        Assert.Contains("broken.json", Assert.Single(log.Complaints));
    }
}
