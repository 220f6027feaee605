namespace MorvellanUI;

/// <summary>
/// The colours of a place: its sky from the light outwards, its papers from the farthest to the
/// nearest, and the light on their edges.
/// </summary>
public sealed record Palette(SKColor[] Sky, SKColor[] Papers, SKColor Light)
{
    /// <summary>`papers` are far, middle and near</summary>
    public Palette(uint[] sky, uint[] papers, uint light)
        : this(
            Array.ConvertAll(sky, colour => Rgb(colour)),
            Steps(Rgb(papers[0]), Rgb(papers[1]), Rgb(papers[2])),
            Rgb(light)
        ) { }

    /// <summary>the paper of a depth: 0 is the farthest, 5 the nearest</summary>
    public SKColor Paper(float depth)
    {
        int step = Math.Clamp((int)depth, 0, 4);
        return Mix(Papers[step], Papers[step + 1], Math.Clamp(depth - step, 0, 1));
    }

    /// <summary>where little light falls</summary>
    public Palette Shaded() =>
        this with
        {
            Papers = Array.ConvertAll(Papers, paper => Mix(paper, Ink, .6f)),
            Light = Mix(Light, Ink, .3f),
        };

    static SKColor[] Steps(SKColor far, SKColor middle, SKColor near) =>
        [far, Mix(far, middle, .5f), middle, Mix(middle, near, .5f), Mix(middle, near, .8f), near];
}
