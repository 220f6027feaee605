/*
 * Shows particle bursts next to each other on one board: standing, flying, drawn to a goal,
 * looping and drifting. The static sprays are shared recipes, and Bursts varies them through
 * `with` copies, which leave the shared ones as they are. Static fields are set in the order they
 * are written, so glow must stay above sparks, and sparks above stars.
 */
namespace Morvellan.Gallery;

public static class Particles
{
    /// <summary>
    /// Fades from the lamp colour at the centre to the same colour, fully clear, at half the width,
    /// which leaves the corners empty.
    /// </summary>
    static readonly Texture glow = new(
        "Glow",
        (canvas, size) =>
        {
            using var light = Paints.Radial(
                size.X / 2,
                size.Y / 2,
                size.X / 2,
                Colours.Lamp,
                Colours.Lamp.Fade(0)
            );
            canvas.DrawRect(0, 0, size.X, size.Y, light);
        }
    );

    /// <summary>
    /// Growth shrinks each spark over its life: full size at 0, three quarters at .25, nothing at
    /// 1.
    /// </summary>
    static readonly Spray sparks = new()
    {
        Material = new() { Texture = glow, IsLight = true },
        Count = 40,
        Speed = 420,
        Life = 2,
        Growth = static t => 1 - t,
    };

    static readonly Spray stars = new()
    {
        Material = new("Sticker/round-star") { Colour = Colours.Gold },
        Size = 64,
        Count = 24,
        Life = 2,
        Spin = 180,
        Parts = [sparks],
    };

    public static Node Bursts()
    {
        // Parts is emptied so that the trail is made of stars alone, without the sparks.
        var flying = new Burst(stars with { Over = 1, Speed = 40, Trails = true, Parts = [] })
        {
            At = (150, 1000),
        };
        // The flight lasts one second, the same as Over.
        flying.MoveTo((930, 800), 1);
        // Kept in a variable because it is both a child of the board and the target of the coins.
        var goal = new Picture("Sticker/two-coins") { At = (960, 1200), Size = (80, 80) };
        var coins = stars with
        {
            Material = new("Sticker/two-coins") { Colour = Colours.Gold },
            Over = .6f,
            Life = 1.2f,
            Gravity = (0, 0),
            Parts = [],
        };
        return new Board
        {
            Children =
            [
                new Burst(stars) { At = (540, 400) },
                flying,
                goal,
                new Burst(coins) { At = (200, 1350), Target = goal },
                new Burst(sparks with { Loops = true, Speed = 30, Gravity = (0, -60) })
                {
                    // Y grows downwards, so the gravity of -60 makes these sparks rise.
                    At = (300, 1650),
                    Size = (400, 200),
                },
                new Burst(Drifting) { At = (800, 1650) },
            ],
        };
    }

    /// <summary>One large sprite whose star texture drifts behind a round mask.</summary>
    static Spray Drifting =>
        new()
        {
            Material = new("Sticker/round-star")
            {
                Colour = Colours.Gold,
                Mask = glow,
                TextureDrift = new((3, 3), t => (t, 0), t => 30 * t),
            },
            Count = 1,
            Size = 360,
            Speed = 0,
            Gravity = (0, 0),
            Variety = 0,
            Life = 4,
        };
}
