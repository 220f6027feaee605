using SkiaSharp;

namespace Morvellan.Tests;

public class MonsterPictureTests
{
    public static TheoryData<string> Keys => [.. MonsterPicture.All.Keys];

    [Theory]
    [MemberData(nameof(Keys))]
    public void A_monster_is_drawn_whole_in_both_phases(string key)
    {
        using var log = new LogLines();
        Assert.InRange(Covered(key, fury: false), .1f, .9f);
        Assert.InRange(Covered(key, fury: true), .1f, .9f);
        Assert.Empty(log.Complaints);
    }

    [Fact]
    [MayLog("'Texture' is missing")]
    public void A_monster_without_a_picture_is_logged_and_shown()
    {
        using var log = new LogLines();

        var puppet = new MonsterPuppet("Nobody");

        Assert.NotNull(puppet.Prepare().First());
        Assert.Equal(
            "Error from Monster('Nobody'): 'Texture' is missing!",
            Assert.Single(log.Complaints)
        );
    }

    /// <summary>The share of opaque pixels in the picture; glow and shadows do not count.</summary>
    static float Covered(string key, bool fury)
    {
        using var picture = new SKBitmap(160, 160);
        using var canvas = new SKCanvas(picture);
        MonsterPicture.All[key].Draw(canvas, 80, 150, 128, fury: fury);
        return picture.Pixels.Count(pixel => pixel.Alpha == 255) / (160f * 160);
    }
}
