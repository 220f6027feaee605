using MorvellanEngine.Paper;
using SkiaSharp;

namespace MorvellanEngine;

/// How a burst of small pictures looks and flies: the template of as many bursts as are needed.
public sealed record Spray
{
    public Material Material { get; init; } = new();
    public int Count { get; init; } = 16;

    /// width of a sprite
    public float Size { get; init; } = 48;

    /// seconds that a sprite lives
    public float Life { get; init; } = .8f;

    /// seconds over which the sprites come, 0 for all at once
    public float Over { get; init; }

    /// whether sprites that end begin anew, until it is stopped
    public bool Loops { get; init; }

    /// where to, in degrees clockwise from straight up, and how wide the fan around it is
    public float Direction { get; init; }
    public float Spread { get; init; } = 360;

    /// units per second
    public float Speed { get; init; } = 320;
    public Vec2 Gravity { get; init; } = (0, 500);

    /// degrees per second, either way
    public float Spin { get; init; }

    /// how much speed, size and life may fall short, from 0 to 1
    public float Variety { get; init; } = .4f;

    /// opacity and size after each part of a sprite's life, from 0 to 1
    public Func<float, float> Alpha { get; init; } = static t => MathF.Min(1, 3 - 3 * t);
    public Func<float, float> Growth { get; init; } = static _ => 1;

    /// whether sprites stay where they were born when the burst flies on
    public bool Trails { get; init; }

    /// further sprays that belong to it
    public Spray[] Parts { get; init; } = [];
}

/// Copies of one small picture that fly apart from anywhere inside its size. It plays when it appears.
public class Burst : Node
{
    struct Sprite
    {
        public float Born,
            Life,
            Size,
            Turn,
            Spin;
        public Vec2 From,
            Speed;
    }

    static readonly SKSamplingOptions sampling = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    static readonly SKPaint paint = new();

    readonly Spray spray;
    readonly Sprite[] sprites;
    readonly Stamp picture,
        mask;
    bool isStopped,
        isFlying;

    public Burst(Spray spray)
    {
        this.spray = spray;
        sprites = new Sprite[spray.Count];
        (picture, mask) = (new(spray.Size), new(spray.Size));
        Material = spray.Material;
        foreach (var part in spray.Parts)
            Add(new Burst(part) { Anchor = Vec2.Half });
    }

    public Material Material { get; set; }

    public float SimulationSpeed { get; set; } = 1;

    /// where its sprites end
    public Node? Target { get; set; }

    /// whether it is destroyed when it is over
    public bool IsFleeting { get; init; }

    /// seconds that it has played, at its own speed
    public float Time { get; private set; }

    /// whether sprites of it or of its parts are still to be seen or to come
    public bool IsPlaying
    {
        get
        {
            if (isFlying)
                return true;
            foreach (var child in Children)
                if (child is Burst { IsPlaying: true })
                    return true;
            return false;
        }
    }

    /// from the beginning
    public void Play()
    {
        (Time, isStopped) = (0, false);
        for (int i = 0; i < sprites.Length; i++)
            sprites[i] = new() { Born = spray.Over * i / sprites.Length };
        Renew();
        foreach (var part in Children.OfType<Burst>())
            part.Play();
    }

    /// no more sprites come; those that fly end by themselves
    public void Stop()
    {
        isStopped = true;
        foreach (var part in Children.OfType<Burst>())
            part.Stop();
    }

    protected override void OnEnable() => Play();

    protected override void OnUpdate()
    {
        Time += Clock.Delta * SimulationSpeed;
        Renew();
        if (IsFleeting && !IsPlaying)
            Destroy();
    }

    protected override void Draw(Canvas canvas)
    {
        if (!isFlying || Material.Texture is not { } texture)
            return;
        var shown = picture.Of(texture, Material.Colour.WithAlpha(255));
        var cut = Material.Mask is { } film ? mask.Of(film, SKColors.White) : null;
        float alpha = canvas.Alpha * Material.Colour.Alpha;
        paint.BlendMode = Material.IsLight ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        var target = Target.Exists() ? Target.PointIn(this, Target.Extent / 2) : (Vec2?)null;
        var live = canvas.Live;
        foreach (ref var sprite in sprites.AsSpan())
            if (IsFlying(sprite))
                Draw(live, sprite, shown, cut, alpha, target);
    }

    void Draw(
        SKCanvas canvas,
        in Sprite sprite,
        Bitmap shown,
        Bitmap? cut,
        float alpha,
        Vec2? target
    )
    {
        float age = Time - sprite.Born,
            t = age / sprite.Life,
            scale = sprite.Size * spray.Growth(t);
        var place = sprite.From + sprite.Speed * age + spray.Gravity * (age * age / 2);
        if (spray.Trails)
            place -= At;
        if (target is { } end)
            place = Vec2.Lerp(place, end, Ease.CubicIn.At(t));
        paint.Color = SKColors.White.WithAlpha((byte)(alpha * Math.Clamp(spray.Alpha(t), 0, 1)));
        canvas.Save();
        canvas.Translate(place);
        canvas.RotateDegrees(sprite.Turn + sprite.Spin * age);
        canvas.Scale(scale);
        if (Material.TextureDrift == null && cut == null)
            canvas.DrawImage(shown.Image, shown.Bounds, sampling, paint);
        else
            DrawDrifting(canvas, shown, cut, t);
        canvas.Restore();
    }

    void DrawDrifting(SKCanvas canvas, Bitmap shown, Bitmap? cut, float t)
    {
        using var texture = Drift.Shade(Material.TextureDrift, shown, t);
        using var hole = cut == null ? null : Drift.Shade(Material.MaskDrift, cut, t);
        using var both =
            hole == null ? null : SKShader.CreateCompose(hole, texture, SKBlendMode.SrcIn);
        paint.Shader = both ?? texture;
        canvas.DrawRect(shown.Bounds, paint);
        paint.Shader = null;
    }

    void Renew()
    {
        isFlying = false;
        foreach (ref var sprite in sprites.AsSpan())
        {
            bool isToCome = sprite.Life == 0;
            if (!isStopped && Time >= sprite.Born + sprite.Life && (isToCome || spray.Loops))
                sprite = Bear();
            isFlying |= IsFlying(sprite) || isToCome && !isStopped;
        }
    }

    bool IsFlying(in Sprite sprite) => Time >= sprite.Born && Time < sprite.Born + sprite.Life;

    Sprite Bear()
    {
        float Vary(float most) => most * (1 - spray.Variety * Random.Shared.NextSingle());
        float Either(float most) => most * (Random.Shared.NextSingle() * 2 - 1);
        float angle = (spray.Direction + Either(spray.Spread / 2)) * MathF.PI / 180;
        Vec2 place = (Width * Random.Shared.NextSingle(), Height * Random.Shared.NextSingle());
        return new()
        {
            Born = Time,
            Life = Vary(spray.Life),
            Size = Vary(1),
            Turn = spray.Spin > 0 ? Either(180) : 0,
            Spin = Either(spray.Spin),
            From = spray.Trails ? place + At : place,
            Speed = new Vec2(MathF.Sin(angle), -MathF.Cos(angle)) * Vary(spray.Speed),
        };
    }
}

/// One picture, kept as a bitmap of this width whose middle is (0, 0).
sealed class Stamp(float width)
{
    Bitmap? bitmap;
    (Texture, SKColor, float) look;

    public Bitmap Of(Texture texture, SKColor colour)
    {
        var wanted = (texture, colour, Screen.PixelScale);
        if (bitmap is not { IsDropped: false } || look != wanted)
        {
            look = wanted;
            bitmap = Cut(texture, colour);
        }
        bitmap.LastUsed = Clock.Frame;
        return bitmap;
    }

    Bitmap Cut(Texture texture, SKColor colour)
    {
        Vec2 size = (width, width / texture.Proportion);
        var box = SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y);
        return Bitmaps.Get((texture, colour), box, canvas =>
        {
            using var tint = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
            using var layer = new SKPaint { ColorFilter = tint };
            canvas.SaveLayer(layer);
            canvas.Translate(box.Left, box.Top);
            texture.Paint(canvas, size);
            canvas.Restore();
        });
    }
}
