namespace MorvellanUI;

/// <summary>A chest over a progress bar. Its goal, 100 below its middle, lies on the bar.</summary>
public sealed class QuestCountReward : Button
{
    readonly LightRays rays = new()
    {
        Anchor = Vec2.Half,
        Size = (330, 330),
        Colour = Cream,
    };
    readonly Picture ready = new("Map/Chest")
    {
        Anchor = Vec2.Half,
        At = (0, -10),
        Size = (146, 146),
        Halo = .9f,
    };
    readonly Drawing<bool> chest = new(PaintChest, false) { Anchor = Vec2.Half, Size = (112, 112) };
    readonly RedDot dot = new() { At = (-8, 8) };
    readonly TakenTick tick = new() { Anchor = Vec2.Half, At = (42, 30) };

    public QuestCountReward() => (Size, State) = ((140, 140), RewardState.Ahead);

    [Allows(LayoutFault.Loose, "It lies on the bar below the chest")]
    public Seal Goal { get; } = new(76) { Anchor = Vec2.Half, At = (0, 100) };

    public RewardState State
    {
        get;
        set
        {
            field = value;
            rays.Active = ready.Active = dot.Active = value == RewardState.Ready;
            chest.Active = !ready.Active;
            chest.Value = tick.Active = value == RewardState.Taken;
            Goal.Colour = ready.Active || tick.Active ? null : Dusk;
        }
    }

    protected override Node[] Nodes => [rays, ready, chest, Goal, dot, tick];

    static void PaintChest(SKCanvas canvas, SKRect box, bool isOpen) =>
        canvas.Lantern(
            isOpen ? "open-chest" : "locked-chest",
            0,
            0,
            box.Width,
            isOpen ? new(0xe2d2b4, 0x9c8a70, 0x54442f) : new(0x8a7ab8, 0x4a3f66, 0x1c1834)
        );
}
