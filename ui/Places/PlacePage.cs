namespace MorvellanUI;

/// <summary>
/// The page of a popup that is a place: a scenery that fills the screen and fades in.
/// </summary>
sealed class PlacePage : Node
{
    readonly Node[] background;

    /// <summary>The scenery is moved up by the lift, and the ground colour continues it.</summary>
    public PlacePage(Scenery scenery, float lift, SKColor ground)
    {
        (Anchor, Size, Alpha) = (Vec2.Half, (Scenery.Width, Scenery.Height), 0);
        // Drifting layers are wider than the screen.
        Clips = true;
        var below = new SKRect(0, Scenery.Height - lift - 2, Scenery.Width, Scenery.Height);
        background =
        [
            new Prop(painter => painter.Canvas.DrawColor(ground), below),
            new SceneryView(scenery) { At = (0, -lift) },
        ];
    }

    protected override Node[] Nodes => background;
}
