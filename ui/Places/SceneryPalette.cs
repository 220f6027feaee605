namespace MorvellanUI;

/// <summary>
/// The colours of a scenery: the sky from its light source outwards, the papers from farthest to
/// nearest, and the light on their edges.
/// </summary>
public sealed record SceneryPalette(SKColor[] Sky, SKColor[] Papers, SKColor Light)
{
    /// <summary>Builds the six paper colours from three: far, middle and near.</summary>
    public SceneryPalette(uint[] sky, uint[] papers, uint light)
        : this(
            Array.ConvertAll(sky, colour => Rgb(colour)),
            Steps(Rgb(papers[0]), Rgb(papers[1]), Rgb(papers[2])),
            Rgb(light)
        ) { }

    /// <summary>The paper colour at a depth from 0 (farthest) to 5 (nearest).</summary>
    public SKColor Paper(float depth)
    {
        int step = Math.Clamp((int)depth, 0, 4);
        return Mix(Papers[step], Papers[step + 1], Math.Clamp(depth - step, 0, 1));
    }

    /// <summary>A darker copy of this palette.</summary>
    public SceneryPalette Shaded() =>
        this with
        {
            Papers = Array.ConvertAll(Papers, paper => Mix(paper, Ink, .6f)),
            Light = Mix(Light, Ink, .3f),
        };

    static SKColor[] Steps(SKColor far, SKColor middle, SKColor near) =>
        [far, Mix(far, middle, .5f), middle, Mix(middle, near, .5f), Mix(middle, near, .8f), near];
}
