namespace MorvellanUI;

partial class MapView
{
    const float layerZoomRatio = 1.5f,
        BossTop = 330;

    readonly Node margins = new();
    readonly Node upperLayer = new()
    {
        At = (540, 960),
        Size = (Scenery.Width, Scenery.Height),
        LetsTouchesThrough = true,
    };

    [Allows(LayoutFault.Invisible, "It fades out while the map is zoomed")]
    readonly Ribbon title = new() { At = (540, 256), TextSize = 44 };
    readonly PaperButton spellsButton = new()
    {
        At = (134, 1846),
        Size = (220, 106),
        Term = "ViewMap/#Spells",
        TextSize = 36,
        Paper = ButtonPaper.Page,
    };
    readonly RoundButton mapButton = new()
    {
        At = (1008, 1716),
        Size = (88, 88),
        Icon = "Icon/treasure-map",
    };
    readonly TooltipPaper notePaper = new() { At = (660, 1838), Size = (792, 136) };
    readonly Label note = new()
    {
        At = (660, 1838),
        Size = (752, 124),
        TextSize = 29,
        MinSize = 28,
        LineHeight = 1.22f,
        Align = (0, .5f),
    };
    readonly Node zoomBlocker = new()
    {
        Pivot = Vec2.Zero,
        Size = (Scenery.Width, Scenery.Height),
        IsTouchable = true,
        Active = false,
    };
    readonly LoadingScreen loadingImage = new() { Active = false };

    public MapCamera Camera { get; } = new();

    protected override Node[] Nodes =>
        [
            margins,
            Camera,
            upperLayer,
            title,
            spellsButton,
            mapButton,
            notePaper,
            note,
            fogTutorialFocus,
            zoomBlocker,
            loadingImage,
        ];

    /// <summary>The specks of light that float above the map.</summary>
    static Burst Motes(SKColor colour) =>
        new(
            new Spray
            {
                Material = new() { Texture = Textures.Get("Icon/polar-star"), Colour = colour },
                Count = 12,
                Size = 22,
                Life = 5,
                Over = 5,
                Loops = true,
                Speed = 16,
                Gravity = (0, -4),
                Alpha = static t => MathF.Sin(t * MathF.PI) * .8f,
            }
        )
        {
            At = (540, 860),
            Size = (640, 1100),
        };

    [CoversScreen]
    sealed class LoadingScreen : Node
    {
        public LoadingScreen() =>
            (Pivot, Size, IsTouchable) = (Vec2.Zero, (Scenery.Width, Scenery.Height), true);

        protected override Node[] Nodes =>
            [
                new Picture("Map/Map")
                {
                    At = (540, 860),
                    Size = (240, 240),
                    Halo = .5f,
                },
                new Label
                {
                    At = (540, 1060),
                    Size = (900, 70),
                    Face = Fonts.Title,
                    TextSize = 44,
                    Align = Vec2.Half,
                    Term = "ViewMap/#Loading",
                },
            ];

        protected override void Draw(Canvas canvas) =>
            canvas.Live.DrawColor(Night.Fade(canvas.Alpha), SKBlendMode.SrcOver);
    }
}
