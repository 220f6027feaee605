using SkiaSharp;

namespace Morvellan.Tests;

public sealed class PictureTests : IDisposable
{
    readonly Headless game = new();
    readonly LogLines log = new();

    public void Dispose() => log.Dispose();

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
}
