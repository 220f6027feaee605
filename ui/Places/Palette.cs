using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI.Places;

/// The colours of a place: four of its sky, from the light outwards, three of its papers, from the
/// farthest to the nearest, and that of the light on their edges.
public sealed class Palette(uint[] sky, uint[] papers, uint light)
{
    readonly SKColor[] papers = Steps(Rgb(papers[0]), Rgb(papers[1]), Rgb(papers[2]));

    public SKColor[] Sky { get; } = [.. sky.Select(colour => Rgb(colour))];

    public SKColor Light { get; } = Rgb(light);

    /// the paper of a depth: 0 is the farthest, 5 the nearest
    public SKColor Paper(float depth)
    {
        int step = Math.Clamp((int)depth, 0, 4);
        return Mix(papers[step], papers[step + 1], Math.Clamp(depth - step, 0, 1));
    }

    static SKColor[] Steps(SKColor far, SKColor middle, SKColor near) =>
        [far, Mix(far, middle, .5f), middle, Mix(middle, near, .5f), Mix(middle, near, .8f), near];
}
