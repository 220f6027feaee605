namespace MorvellanUI;

static class PaintingAhead
{
    /// <summary>
    /// Paints the node's bitmaps a little per frame, so that its first frame finds them cached.
    /// </summary>
    public static async Task PaintAhead(this Node node, CancellationToken stop)
    {
        var parts = node.All<Cutout>().Where(static part => part is not (Label or Orb));
        foreach (var _ in parts.ToArray().SelectMany(static part => part.PrepareInBands()))
            await Frames.Next(stop);
    }
}
