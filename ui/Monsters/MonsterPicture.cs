namespace MorvellanUI;

public enum MonsterRank
{
    Normal,
    Elite,
    Boss,
}

/// <summary>
/// A monster's picture, drawn from paper parts on the 512 x 512 grid that icons use.
/// </summary>
public sealed record MonsterPicture(string Key, int Act, MonsterRank Rank = MonsterRank.Normal)
{
    const float Grid = 512,
        Middle = Grid / 2;

    /// <summary>All monster pictures by key, in act order.</summary>
    public static IReadOnlyDictionary<string, MonsterPicture> All { get; } =
        new OrderedDictionary<string, MonsterPicture>(
            new[]
            {
                Act1Pictures.All,
                Act2Pictures.All,
                Act3Pictures.All,
                Act4Pictures.All,
                Act5Pictures.All,
            }
                .SelectMany(act => act)
                .Select(monster => KeyValuePair.Create(monster.Key, monster))
        );

    /// <summary>
    /// The picture of a monster. A missing one is logged, and two eyes in the dark stand in for it.
    /// </summary>
    public static MonsterPicture Of(string key)
    {
        if (All.TryGetValue(key, out var picture))
            return picture;
        Log.Error($"Error from Monster('{key}'): 'Texture' is missing!");
        return new(key, Act: 1)
        {
            Light = Rgb(0xffe685),
            Weapon = "boot-kick",
            Body = static _ => { },
            Eyes = MonsterFaces.EyePair(256, 54, 268, 33),
        };
    }

    /// <summary>The colour of the monster's eyes, its glow and the light on the ground.</summary>
    public required SKColor Light { get; init; }

    /// <summary>The icon that the monster throws when it attacks.</summary>
    public required string Weapon { get; init; }

    public required Action<SKCanvas> Body { get; init; }

    public MonsterEye[] Eyes { get; init; } = [];

    /// <summary>
    /// The colour of the eyelids, which makes them look sleepy. Null gives ink lids, which look
    /// angry.
    /// </summary>
    public SKColor? Lids { get; init; }

    /// <summary>
    /// Parts drawn behind the body's glow. <see cref="Over"/> is drawn after the eyes.
    /// </summary>
    public Action<SKCanvas>? Behind { get; init; }
    public Action<SKCanvas>? Over { get; init; }

    /// <summary>Parts that a boss gains in its second phase.</summary>
    public Action<SKCanvas>? FuryBehind { get; init; }
    public Action<SKCanvas>? FuryOver { get; init; }

    /// <summary>The monster's width on the screen.</summary>
    public float Size { get; init; } =
        Rank switch
        {
            MonsterRank.Boss => 460,
            MonsterRank.Elite => 340,
            _ => 290,
        };

    /// <summary>How far something that the monster holds reaches beyond its width on the right.</summary>
    public float Overhang { get; init; }

    /// <summary>The y on the grid that touches the ground.</summary>
    public float Foot { get; init; } = 497;

    /// <summary>How far the monster floats above the ground.</summary>
    public float Hover { get; init; }

    /// <summary>Half the width of the monster's shadow.</summary>
    public float Stance { get; init; } = 215;

    /// <summary>
    /// Draws the monster with its feet at (middle, ground). This is slow; cache the result in a
    /// bitmap.
    /// </summary>
    public void Draw(
        SKCanvas canvas,
        float middle,
        float ground,
        float size,
        float lean = 0,
        bool fury = false,
        bool hasGround = true
    )
    {
        var light = fury ? Mix(Light, Rgb(0xff3a1c), .62f) : Light;
        canvas.Save();
        canvas.Translate(middle, ground);
        canvas.Scale(size / Grid);
        if (hasGround)
            DrawGround(canvas, light);
        if (fury)
            canvas.SaveLayer();
        canvas.RotateDegrees(lean);
        canvas.Translate(-Middle, -Foot - Hover);
        Behind?.Invoke(canvas);
        if (fury)
            FuryBehind?.Invoke(canvas);
        canvas.Glow(Middle, Middle, 370, light, .5f);
        Body(canvas);
        foreach (var eye in Eyes)
            canvas.OpenEye(eye, light, Lids);
        Over?.Invoke(canvas);
        if (fury)
        {
            FuryOver?.Invoke(canvas);
            Redden(canvas);
            canvas.Restore();
        }
        canvas.Restore();
    }

    void DrawGround(SKCanvas canvas, SKColor light)
    {
        using var pool = Blur(light.Fade(.22f), 26);
        pool.BlendMode = SKBlendMode.Plus;
        canvas.DrawOval(0, 10, 287, 51, pool);
        bool floats = Hover > 0;
        using var shadow = Blur(Ink.Fade(floats ? .4f : .62f), 10);
        canvas.DrawOval(0, 3, floats ? Stance * .7f : Stance, 23, shadow);
    }

    /// <summary>
    /// Tints the current layer red, most strongly at the feet. An even tint would turn white
    /// monsters pink.
    /// </summary>
    void Redden(SKCanvas canvas)
    {
        using var red = Vertical(100, Foot + Hover, Rgb(0xfff0e8), Rgb(0xff5a40));
        red.BlendMode = SKBlendMode.Modulate;
        canvas.DrawPaint(red);
    }
}
