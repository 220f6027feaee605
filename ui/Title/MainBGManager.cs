namespace MorvellanUI;

/// <summary>
/// The night behind the title's book: rainy, or lit by the gateway once that has opened.
/// </summary>
public sealed class MainBGManager : Node
{
    /// <summary>The part of the screen in which the book hides the sky.</summary>
    static readonly SKRect book = new(84, 222, 1032, 1920);

    const float Horizon = 1600;

    readonly MainRainManager rain = new();
    readonly Wormhole wormhole = new()
    {
        Size = (Screen.Width, Horizon),
        Pivot = Vec2.Zero,
        Active = false,
    };

    /// <summary>Raised whenever either look is set, even to the same value.</summary>
    public event Action? OnBGSettingChanged;

    /// <summary>Effects elsewhere on the screen that the simple look hides.</summary>
    public List<Node> additionalObjects { get; } = [];

    public bool UseSimple
    {
        get;
        set
        {
            field = value;
            additionalObjects.ForEach(effect => effect.Active = !value);
            OpenWormHole = OpenWormHole;
        }
    }

    public bool OpenWormHole
    {
        get;
        set
        {
            field = value;
            (rain.Active, wormhole.Active) = (!value && !UseSimple, value);
            OnBGSettingChanged?.Invoke();
        }
    }

    protected override Node[] Nodes =>
        [new SceneryView(OpenCover.Behind) { FillsWindow = true }, rain, wormhole];

    sealed class MainRainManager : Node
    {
        const int MaxDrops = 150;

        readonly SKPaint paint = Line(Rgb(0xb8d8f0), 2.5f);

        /// <summary>From 0.4 at midnight to 1 at noon.</summary>
        static double Intensity => 1 - .6 * Math.Abs(WallClock.Now.TimeOfDay.TotalHours / 12 - 1);

        protected override void Draw(Canvas canvas)
        {
            var window = Screen.Window;
            paint.Color = paint.Color.WithAlpha((byte)(80 * canvas.Alpha));
            double drops = MaxDrops * Intensity;
            for (int i = 0; i < drops; i++)
            {
                // Multiples of irrational numbers spread the drops evenly without a pattern.
                float fall = (float)((i * .7549 + Clock.Now * (.34 + i % 5 * .04)) % 1),
                    x = window.Left + (float)((i * .5698 + fall * .1) % 1) * window.Width,
                    y = window.Top + fall * (Horizon - window.Top);
                if (!book.Contains(x, y))
                    canvas.Live.DrawLine(x - 2.5f, y - 36, x, y, paint);
            }
        }
    }

    sealed class Wormhole : Cutout
    {
        protected override object BitmapKey => true;

        protected override Painting Painting => Painting.InBackground;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.ClipRect(book, SKClipOperation.Difference);
            using var glow = Radial(
                540,
                760,
                840,
                Rgb(0xe4fff2),
                Rgb(0x7fe0c4, .8f),
                Rgb(0x2f8f94, 0)
            );
            canvas.DrawRect(Bounds, glow);
            using var ring = Line(Rgb(0xe4fff2, .4f), 5);
            for (int i = 0; i < 6; i++)
                canvas.DrawArc(
                    SKRect.Inflate(new(540, 760, 540, 760), 500 + i * 46, 500 + i * 46),
                    i * 70,
                    300,
                    false,
                    ring
                );
        }
    }
}
