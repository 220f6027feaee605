namespace MorvellanUI;

/// <summary>
/// The particle effects of fights. Light uses normal blending, because additive blending takes
/// thirty times as long.
/// </summary>
static class EffectSprays
{
    static readonly Texture glow = new(
        "Glow",
        (canvas, size) =>
        {
            var white = SKColors.White;
            float middle = size.X / 2;
            using var light = Paints.Radial(
                middle,
                middle,
                middle,
                white,
                white.Fade(.7f),
                white.Fade(0)
            );
            canvas.DrawRect(0, 0, size.X, size.Y, light);
        }
    );
    static readonly Texture scrap = new(
        "Scrap",
        (canvas, size) =>
        {
            var paper = Shapes.Poly("9 29  67 5  91 58  34 91").Moved(0, 0, size.X / 96);
            canvas.Tint(paper, SKColors.White);
            canvas.Shade(paper, -size.X * .12f, -size.X * .12f, Ink.Fade(.3f));
        }
    );
    static readonly Texture twinkle = new(
        "Twinkle",
        (canvas, size) =>
            canvas.Tint(Shapes.Star(size.X / 2, size.X / 2, size.X / 2, 4, .28f), SKColors.White)
    );

    static readonly Texture ray = new(
        "Ray",
        (canvas, size) =>
        {
            using var light = Paints.Vertical(0, size.Y, SKColors.White.Fade(0), SKColors.White);
            canvas.DrawPath(
                Shapes.Poly("0 0  40 0  26 240  14 240").Moved(0, 0, size.X / 40),
                light
            );
        }
    )
    {
        Proportion = 1 / 6f,
    };

    static readonly Texture ring = new(
        "Ring",
        (canvas, size) =>
        {
            float middle = size.X / 2;
            using var light = Paints.Line(SKColors.White.Fade(.4f), size.X * .13f);
            canvas.DrawCircle(middle, middle, size.X * .42f, light);
            using var line = Paints.Line(SKColors.White, size.X * .07f);
            canvas.DrawCircle(middle, middle, size.X * .42f, line);
        }
    );

    /// <summary>Plays a film in place.</summary>
    public static Spray Show(Film film, float delay = 0) =>
        new()
        {
            Film = film,
            Count = 1,
            Delay = delay,
            Life = film.Seconds,
            Speed = 0,
            Gravity = Vec2.Zero,
            Variety = 0,
            Alpha = Opaque,
        };

    /// <summary>Plays a film in place, enlarged.</summary>
    public static Spray Large(Film film) => Show(film) with { Growth = static _ => 1.8f };

    /// <summary>A ring that widens and fades.</summary>
    public static Spray Ring(SKColor colour, float reach = 130) =>
        new()
        {
            Material = new() { Texture = ring, Colour = Mix(colour, SKColors.White, .5f) },
            Count = 1,
            Size = reach,
            Speed = 0,
            Gravity = Vec2.Zero,
            Variety = 0,
            Life = .32f,
            Growth = static t => 2.4f - 1.9f * (1 - t) * (1 - t),
            Alpha = static t => 1 - t * t,
        };

    /// <summary>A glowing projectile with a tail.</summary>
    public static Spray Comet(SKColor colour, float size = 64)
    {
        var comet = new Texture(
            $"Comet{colour}",
            (canvas, box) =>
            {
                var shape = Shapes
                    .Hand(
                        "M32 8 C52 8 60 26 56 46 C52 72 42 104 32 124 C22 104 12 72 8 46 C4 26 12 8 32 8 Z"
                    )
                    .Moved(0, 0, box.X / 64);
                canvas.Tint(shape.Grown(box.X * .06f), Mix(colour, Ink, .72f));
                using var light = Paints.Radial(
                    box.X / 2,
                    box.X * .5f,
                    box.X * 1.3f,
                    SKColors.White,
                    Mix(colour, SKColors.White, .5f),
                    colour,
                    colour
                );
                canvas.DrawPath(shape, light);
            }
        )
        {
            Proportion = .5f,
        };
        return Thrown(new Material { Texture = comet }, colour, size) with { LooksAhead = true };
    }

    public static Spray Thrown(string icon, SKColor colour, float size = 100) =>
        Thrown(new Material($"Sticker/{icon}") { Colour = colour }, colour, size);

    /// <summary>A projectile that shows the icon of the buff being given.</summary>
    public static Spray ThrownBuff() => Thrown(new Material(), Lamp, 90);

    /// <summary>A projectile that lasts until it is stopped and trails sparks.</summary>
    static Spray Thrown(Material material, SKColor colour, float size) =>
        new()
        {
            Material = material,
            Count = 1,
            Size = size,
            Life = .04f,
            Loops = true,
            Speed = 0,
            Spread = 0,
            Gravity = Vec2.Zero,
            Variety = 0,
            Alpha = Opaque,
            Parts =
            [
                Embers(colour, 12) with
                {
                    Over = .15f,
                    Trails = true,
                    Speed = 60,
                    Life = .35f,
                },
            ],
        };

    /// <summary>Bits of paper that tumble and fall.</summary>
    public static Spray Scraps(SKColor colour, int count) =>
        new()
        {
            Material = new() { Texture = scrap, Colour = colour },
            Count = count,
            Size = 30,
            Speed = 620,
            Brake = .5f,
            Gravity = (0, 1100),
            Life = .6f,
            Spin = 500,
            Reach = 40,
        };

    public static Spray Drops(SKColor colour, int count) =>
        Scraps(colour, count) with
        {
            Material = new("Sticker/drop") { Colour = colour },
            Spin = 0,
        };

    /// <summary>Icons that rise from a character.</summary>
    public static Spray Rising(string icon, SKColor colour, int count) =>
        new()
        {
            Material = new($"Sticker/{icon}") { Colour = colour },
            Count = count,
            Size = 56,
            Spread = 150,
            Reach = 30,
            Speed = 360,
            Brake = .9f,
            Gravity = (0, -250),
            Over = .15f,
            Life = .65f,
        };

    /// <summary>Beams that shoot out from behind a card.</summary>
    public static Spray Rays(SKColor colour, int count) =>
        new()
        {
            Material = new() { Texture = ray, Colour = Mix(colour, SKColors.White, .4f) },
            Count = count,
            Size = 60,
            Reach = 230,
            Speed = 500,
            Brake = 1,
            Gravity = Vec2.Zero,
            LooksAhead = true,
            Life = .4f,
        };

    /// <summary>A single beam in the given direction.</summary>
    public static Spray Ray(SKColor colour, float direction) =>
        Rays(colour, 1) with
        {
            Direction = direction,
            Spread = 0,
            Reach = 60,
            Speed = 900,
            Variety = 0,
        };

    /// <summary>Icons that fly out from behind a card.</summary>
    public static Spray Motifs(string icon, SKColor colour, int count) =>
        Rising(icon, colour, count) with
        {
            Size = 84,
            Gravity = Vec2.Zero,
            Spread = 360,
            Reach = 190,
            Speed = 460,
            Over = 0,
        };

    /// <summary>Points of light that rise and fade.</summary>
    public static Spray Embers(SKColor colour, int count) =>
        new()
        {
            Material = new() { Texture = glow, Colour = Mix(colour, SKColors.White, .25f) },
            Count = count,
            Size = 34,
            Speed = 260,
            Brake = .8f,
            Gravity = (0, -240),
            Life = .55f,
            Growth = static t => 1 - .8f * t,
        };

    /// <summary>Points of light that converge on the centre.</summary>
    public static Spray Gathering(SKColor colour, int count) =>
        Embers(colour, count) with
        {
            Reach = 190,
            Speed = -620,
            Brake = 0,
            Gravity = Vec2.Zero,
            Life = .3f,
            Over = .1f,
            Variety = .2f,
        };

    public static Spray Twinkles(SKColor colour, int count) =>
        new()
        {
            Material = new() { Texture = twinkle, Colour = Mix(colour, SKColors.White, .4f) },
            Count = count,
            Size = 44,
            Speed = 150,
            Reach = 46,
            Brake = .9f,
            Gravity = Vec2.Zero,
            Life = .45f,
            Growth = static t => MathF.Sin(MathF.PI * t),
        };

    /// <summary>Briefly shows the icon of the buff just received, enlarged.</summary>
    public static Spray ReceivedBuff() =>
        new()
        {
            Count = 1,
            Size = 130,
            Speed = 130,
            Spread = 0,
            Brake = .9f,
            Gravity = Vec2.Zero,
            Variety = 0,
            Life = .55f,
            Growth = static t => t < .25f ? .4f + 2.8f * t : MathF.Max(1, 1.35f - t),
        };

    static float Opaque(float t) => 1;
}
