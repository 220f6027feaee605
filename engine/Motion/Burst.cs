using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The settings of a particle effect, shared by any number of bursts.</summary>
public sealed record Spray
{
    public Material Material { get; init; } = new();

    /// <summary>Plays over each sprite's lifetime, in place of the material's texture.</summary>
    public Film? Film { get; init; }
    public int Count { get; init; } = 16;

    /// <summary>The width of a sprite.</summary>
    public float Size { get; init; } = 48;

    /// <summary>A sprite's lifetime in seconds.</summary>
    public float Life { get; init; } = .8f;

    /// <summary>The seconds before the first sprite is emitted.</summary>
    public float Delay { get; init; }

    /// <summary>The seconds over which the sprites are emitted, or 0 for all at once.</summary>
    public float Over { get; init; }

    /// <summary>Whether expired sprites are emitted again until the burst is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>
    /// The direction of emission in degrees clockwise from up. Spread is the angle of the cone
    /// around it.
    /// </summary>
    public float Direction { get; init; }
    public float Spread { get; init; } = 360;

    /// <summary>The initial speed in units per second.</summary>
    public float Speed { get; init; } = 320;

    /// <summary>The fraction of their speed that sprites lose over their lifetime.</summary>
    public float Brake { get; init; }

    /// <summary>How far along their direction sprites start. May be negative.</summary>
    public float Reach { get; init; }
    public Vec2 Gravity { get; init; } = (0, 500);

    /// <summary>
    /// Whether sprites are rotated so that their top points in their initial direction.
    /// </summary>
    public bool LooksAhead { get; init; }

    /// <summary>The maximum spin in degrees per second, in either direction.</summary>
    public float Spin { get; init; }

    /// <summary>The fraction by which speed, size and lifetime may be randomly reduced.</summary>
    public float Variety { get; init; } = .4f;

    /// <summary>
    /// The opacity over a sprite's lifetime, from 0 to 1. Growth does the same for the size.
    /// </summary>
    public Func<float, float> Alpha { get; init; } = static t => MathF.Min(1, 3 - 3 * t);
    public Func<float, float> Growth { get; init; } = static _ => 1;

    /// <summary>
    /// Whether sprites stay behind when the burst moves, instead of moving with it.
    /// </summary>
    public bool Trails { get; init; }

    /// <summary>Further sprays that play together with this one.</summary>
    public Spray[] Parts { get; init; } = [];

    /// <summary>Renders the spray's bitmaps ahead of time, one per enumeration step.</summary>
    public IEnumerable<Bitmap> Prepare()
    {
        for (int i = 0; i < Film?.Length; i++)
            yield return Film[i];
        if (Film == null && Material.Texture is { } texture)
            yield return new SpriteBitmap(Size).Of(texture, Material.Colour.WithAlpha(255));
        foreach (var part in Parts)
        foreach (var picture in part.Prepare())
            yield return picture;
    }
}

/// <summary>
/// A particle effect whose sprites are emitted from random points within its bounds. It plays when
/// it is enabled.
/// </summary>
public class Burst : Node
{
    struct Sprite
    {
        public double EmitTime;
        public float Life,
            Size,
            Turn,
            Spin;
        public Vec2 From,
            Speed;
    }

    static readonly SKPaint paint = new();

    readonly Spray spray;
    readonly Sprite[] sprites;
    readonly SpriteBitmap picture,
        mask;
    readonly float heading;
    bool isStopped,
        hasSprites;

    /// <summary>
    /// The heading rotates all directions, in degrees. Sprites stay upright unless the spray
    /// LooksAhead.
    /// </summary>
    public Burst(Spray spray, float heading = 0)
    {
        (this.spray, this.heading) = (spray, heading);
        sprites = new Sprite[spray.Count];
        (picture, mask) = (new(spray.Size), new(spray.Size));
        Material = spray.Material;
        foreach (var part in spray.Parts)
            Add(new Burst(part, heading) { Anchor = Vec2.Half });
    }

    public Material Material { get; set; }

    public float SimulationSpeed { get; set; } = 1;

    /// <summary>An optional node that the sprites converge on.</summary>
    public Node? Target { get; set; }

    /// <summary>Whether the burst destroys itself when it has finished.</summary>
    public bool IsFleeting { get; init; }

    /// <summary>The seconds played so far, scaled by SimulationSpeed.</summary>
    public double Time { get; private set; }

    /// <summary>
    /// Whether this burst or one of its parts has sprites that are visible or not yet emitted.
    /// </summary>
    public bool IsPlaying
    {
        get
        {
            if (hasSprites)
                return true;
            foreach (var child in Children)
                if (child is Burst { IsPlaying: true })
                    return true;
            return false;
        }
    }

    /// <summary>The burst's position including the offsets of its parent bursts.</summary>
    Vec2 Origin => Parent is Burst parent ? At + parent.Origin / parent.Scale.X : At;

    /// <summary>Restarts the burst from the beginning.</summary>
    public void Play()
    {
        (Time, isStopped) = (0, false);
        for (int i = 0; i < sprites.Length; i++)
            sprites[i] = new() { EmitTime = spray.Delay + spray.Over * i / sprites.Length };
        EmitDueSprites();
        foreach (var part in Children.OfType<Burst>())
            part.Play();
    }

    /// <summary>Stops emitting. Sprites in flight finish their lifetime.</summary>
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
        EmitDueSprites();
        if (IsFleeting && !IsPlaying)
            Destroy();
    }

    protected override void Draw(Canvas canvas)
    {
        if (!hasSprites)
            return;
        var shown = Material.Texture is { } texture
            ? picture.Of(texture, Material.Colour.WithAlpha(255))
            : null;
        var maskBitmap = Material.Mask is { } film ? mask.Of(film, SKColors.White) : null;
        var target = Target.Exists() ? Target.PointIn(this, Target.Extent / 2) : (Vec2?)null;
        canvas.Blend = Material.IsLight ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        foreach (ref var sprite in sprites.AsSpan())
        {
            if (!IsAlive(sprite))
                continue;
            float t = (float)(Time - sprite.EmitTime) / sprite.Life;
            if ((spray.Film?.At(t) ?? shown) is not { } now)
                continue;
            float alpha = Material.Colour.Alpha / 255f * Math.Clamp(spray.Alpha(t), 0, 1);
            var outside = canvas.Enter(TransformAt(sprite, t, target), alpha);
            if (Material.TextureDrift == null && maskBitmap == null)
                canvas.Draw(now);
            else
                DrawDrifting(canvas, now, maskBitmap, t);
            canvas.Leave(outside);
        }
        canvas.Blend = SKBlendMode.SrcOver;
    }

    /// <summary>Returns a sprite's transform at this fraction of its lifetime.</summary>
    SKMatrix TransformAt(in Sprite sprite, float t, Vec2? target)
    {
        float age = t * sprite.Life,
            scale = sprite.Size * spray.Growth(t);
        var place =
            sprite.From
            + sprite.Speed * (age * (1 - spray.Brake * t / 2))
            + spray.Gravity * (age * age / 2);
        if (spray.Trails)
            place -= Origin;
        if (target is { } end)
            place = Vec2.Lerp(place, end, Ease.CubicIn.At(t));
        float turn = sprite.Turn + sprite.Spin * age;
        var transform = SKMatrix.CreateScaleTranslation(scale, scale, place.X, place.Y);
        return turn == 0 ? transform : transform.PreConcat(SKMatrix.CreateRotationDegrees(turn));
    }

    void DrawDrifting(Canvas canvas, Bitmap shown, Bitmap? maskBitmap, float t)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(canvas.Alpha * 255));
        paint.BlendMode = canvas.Blend;
        using var texture = Drift.CreateShader(Material.TextureDrift, shown, t);
        using var maskShader =
            maskBitmap == null ? null : Drift.CreateShader(Material.MaskDrift, maskBitmap, t);
        using var both =
            maskShader == null
                ? null
                : SKShader.CreateCompose(maskShader, texture, SKBlendMode.SrcIn);
        paint.Shader = both ?? texture;
        canvas.Live.DrawRect(shown.Bounds, paint);
        paint.Shader = null;
    }

    void EmitDueSprites()
    {
        hasSprites = false;
        foreach (ref var sprite in sprites.AsSpan())
        {
            bool isPending = sprite.Life == 0;
            if (!isStopped && Time >= sprite.EmitTime + sprite.Life && (isPending || spray.Loops))
                sprite = Emit();
            hasSprites |= IsAlive(sprite) || isPending && !isStopped;
        }
    }

    bool IsAlive(in Sprite sprite) =>
        Time >= sprite.EmitTime && Time < sprite.EmitTime + sprite.Life;

    Sprite Emit()
    {
        float Vary(float most) => most * (1 - spray.Variety * Loop.Random.NextSingle());
        float PlusMinus(float most) => most * (Loop.Random.NextSingle() * 2 - 1);
        float degrees = heading + spray.Direction + PlusMinus(spray.Spread / 2),
            angle = degrees * MathF.PI / 180;
        var direction = new Vec2(MathF.Sin(angle), -MathF.Cos(angle));
        Vec2 place = (Width * Loop.Random.NextSingle(), Height * Loop.Random.NextSingle());
        place += direction * spray.Reach;
        return new()
        {
            EmitTime = Time,
            Life = Vary(spray.Life),
            Size = Vary(1),
            Turn =
                spray.LooksAhead ? degrees
                : spray.Spin > 0 ? PlusMinus(180)
                : 0,
            Spin = PlusMinus(spray.Spin),
            From = spray.Trails ? place + Origin : place,
            Speed = direction * Vary(spray.Speed),
        };
    }
}

/// <summary>Caches one tinted texture as a bitmap of this width, centred on (0, 0).</summary>
sealed class SpriteBitmap(float width)
{
    Bitmap? bitmap;
    (Texture, SKColor, float) look;

    public Bitmap Of(Texture texture, SKColor colour)
    {
        var wanted = (texture, colour, Screen.PixelScale);
        if (bitmap is not { IsDropped: false } || look != wanted)
        {
            look = wanted;
            bitmap = Render(texture, colour);
        }
        bitmap.LastUsed = Clock.Frame;
        return bitmap;
    }

    Bitmap Render(Texture texture, SKColor colour)
    {
        Vec2 size = (width, width / texture.Proportion);
        var box = SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y);
        return Bitmaps.Get(
            (texture, colour),
            box,
            canvas =>
            {
                using var tint = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
                using var layer = new SKPaint { ColorFilter = tint };
                canvas.SaveLayer(layer);
                canvas.Translate(box.Left, box.Top);
                texture.Paint(canvas, size);
                canvas.Restore();
            }
        );
    }
}
