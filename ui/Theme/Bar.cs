namespace MorvellanUI;

/// <summary>A bar for a remaining amount. A loss stays visible briefly as a pale trail.</summary>
public class Bar : Cutout
{
    const float TrailSeconds = .5f;

    readonly BarFilling filling = new() { High = HealthHigh, Low = HealthLow },
        backing = new() { High = Colours.Shield, Low = Colours.Shield },
        trail = new() { High = Cream.Fade(.75f), Low = Cream.Fade(.75f) };
    readonly Node fillingClip,
        backingClip,
        trailClip;
    readonly Label number = new()
    {
        Face = Fonts.Title,
        Colour = SKColors.White,
        Outline = 3.5f,
        Align = Vec2.Half,
        Wraps = false,
    };
    float trailValue;

    public Bar()
    {
        (trailClip, backingClip, fillingClip) = (ClipOf(trail), ClipOf(backing), ClipOf(filling));

        static Node ClipOf(BarFilling part) =>
            new()
            {
                Clips = true,
                Pivot = Vec2.Zero,
                Children = [part],
            };
    }

    /// <summary>The filled fraction, from 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            UpdateClips();
        }
    } = 1;

    /// <summary>The fraction that a second filling reaches, behind the first one.</summary>
    public float Backing
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            UpdateClips();
        }
    }

    /// <summary>The text shown over the bar.</summary>
    public string Text
    {
        get => number.Text;
        set => number.Text = value;
    }

    public SKColor High
    {
        get => filling.High;
        set => filling.High = value;
    }
    public SKColor Low
    {
        get => filling.Low;
        set => filling.Low = value;
    }

    protected override Node[] Nodes => [trailClip, backingClip, fillingClip, number];

    protected override float Margin => 24;

    protected override object BitmapKey => true;

    protected override void OnStart() => trailValue = Value;

    protected override void OnUpdate()
    {
        if (trailValue == Value)
            return;
        trailValue = MathF.Max(Value, trailValue - Clock.RealDelta / TrailSeconds);
        UpdateClips();
    }

    protected override void Arrange()
    {
        filling.Pivot = backing.Pivot = trail.Pivot = Vec2.Zero;
        filling.Size = backing.Size = trail.Size = Extent;
        number.TextSize = MathF.Max(28, Height);
        number.Fill();
        UpdateClips();
    }

    void UpdateClips()
    {
        fillingClip.Size = (Width * Value, Height);
        backingClip.Size = (Backing > Value ? Width * Backing : 0, Height);
        trailClip.Size = (Width * trailValue, Height);
    }

    protected override void Paint(SKCanvas canvas)
    {
        var groove = Box(SKRect.Inflate(Bounds, 4, 4), Height / 2 + 4);
        canvas.Shadow(groove, 3, 5, .5f);
        canvas.Tint(groove, Ink);
    }
}

sealed class BarFilling : Cutout
{
    public SKColor High
    {
        get;
        set => Change(ref field, value);
    }
    public SKColor Low
    {
        get;
        set => Change(ref field, value);
    }

    protected override object BitmapKey => (High, Low);

    protected override void Paint(SKCanvas canvas)
    {
        canvas.ClipPath(Box(Bounds, Height / 2), antialias: true);
        using (var paper = Vertical(0, Height, High, Low))
            canvas.DrawRect(Bounds, paper);
        if (High == Low)
            return;
        using var shine = Paints.Fill(SKColors.White.Fade(.28f));
        canvas.DrawRect(0, 2, Width, Height * .26f, shine);
    }
}
