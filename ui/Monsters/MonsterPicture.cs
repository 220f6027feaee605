namespace MorvellanUI;

public enum Rank
{
    Normal,
    Elite,
    Boss,
}

/// <summary>
/// How a monster looks: paper parts on the grid of the icons, 512 units wide and high.
/// </summary>
public sealed record MonsterPicture(string Key, int Act, Rank Rank = Rank.Normal)
{
    const float Grid = 512,
        Middle = Grid / 2;

    /// <summary>all monsters by their keys, in the order of the acts</summary>
    public static IReadOnlyDictionary<string, MonsterPicture> All { get; } =
        new OrderedDictionary<string, MonsterPicture>(
            new[] { Act1.All, Act2.All, Act3.All, Act4.All, Act5.All }
                .SelectMany(act => act)
                .Select(monster => KeyValuePair.Create(monster.Key, monster))
        );

    /// <summary>
    /// the colour of all that glows: the eyes, the air around it, the pool on the ground
    /// </summary>
    public required SKColor Light { get; init; }

    /// <summary>the icon of what it strikes with</summary>
    public required string Weapon { get; init; }

    public required Action<SKCanvas> Body { get; init; }

    public Eye[] Eyes { get; init; } = [];

    /// <summary>paper lids instead of ink ones: sleepy, not cross</summary>
    public SKColor? Lids { get; init; }

    /// <summary>what lies behind the glow of the body, and what lies over the eyes</summary>
    public Action<SKCanvas>? Behind { get; init; }
    public Action<SKCanvas>? Over { get; init; }

    /// <summary>what a boss adds in its second phase</summary>
    public Action<SKCanvas>? FuryBehind { get; init; }
    public Action<SKCanvas>? FuryOver { get; init; }

    /// <summary>how wide it stands on the screen</summary>
    public float Size { get; init; } =
        Rank switch
        {
            Rank.Boss => 460,
            Rank.Elite => 340,
            _ => 290,
        };

    /// <summary>the height on the grid that touches the ground</summary>
    public float Foot { get; init; } = 497;

    /// <summary>how far it floats above the ground</summary>
    public float Hover { get; init; }

    /// <summary>half the width of its shadow</summary>
    public float Stance { get; init; } = 215;

    /// <summary>
    /// Draws it with its feet at (middle, ground). Slow work, for a bitmap that is then kept.
    /// </summary>
    public void Draw(
        SKCanvas canvas,
        float middle,
        float ground,
        float size,
        bool flipped = false,
        float lean = 0,
        bool fury = false
    )
    {
        var light = fury ? Mix(Light, Rgb(0xff3a1c), .62f) : Light;
        canvas.Save();
        canvas.Translate(middle, ground);
        canvas.Scale(size / Grid);
        DrawGround(canvas, light);
        if (fury)
            canvas.SaveLayer();
        canvas.RotateDegrees(lean);
        canvas.Scale(flipped ? -1 : 1, 1);
        canvas.Translate(-Middle, -Foot - Hover);
        Behind?.Invoke(canvas);
        if (fury)
            FuryBehind?.Invoke(canvas);
        canvas.Glow(Middle, Middle, 370, light, .5f);
        Body(canvas);
        foreach (var eye in Eyes)
            canvas.Stare(eye, light, Lids);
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
    /// Reddens what the layer holds, most at the feet: red all over, a white bear would be pink.
    /// </summary>
    void Redden(SKCanvas canvas)
    {
        using var red = Vertical(100, Foot + Hover, Rgb(0xfff0e8), Rgb(0xff5a40));
        red.BlendMode = SKBlendMode.Modulate;
        canvas.DrawPaint(red);
    }
}
