namespace MorvellanUI;

partial class ScoreViewer
{
    readonly ScrollArea rows = new() { At = (492, 230), Size = (888, 7 * ScoreElement.RowHeight) };
    readonly Label totalText = new()
    {
        At = (62, 520),
        Pivot = (0, .5f),
        Size = (610, 124),
        Align = (0, .5f),
        Wraps = false,
        Face = Fonts.Title,
        TextSize = 96,
        Colour = Colours.Text,
    };
    readonly WaxSeal scoreRank = new() { At = (804, 560), Active = false };
    readonly Label nextRank = new()
    {
        At = (804, 752),
        Size = (284, 40),
        Align = Vec2.Half,
        TextSize = 30,
        Wraps = false,
        Colour = CreamQuiet,
        Term = "PopupScore/#NextRank",
        Active = false,
    };
    readonly ExpLine ExpDifficulty = new("PopupScore/#UI_Exp_Difficulty") { At = (72, 626) },
        ExpBooster = new("PopupScore/#UI_Exp_Booster") { At = (72, 674) },
        ExpTotal = new("PopupScore/#UI_Exp_Total", isTotal: true) { At = (72, 740) };

    public ScoreViewer()
    {
        Size = (984, 812);
        rows.Add(new ScrollThumb());
    }

    protected override Node[] Nodes =>
        [
            new Sheet { At = Size / 2, Size = Size },
            rows,
            new Print { At = Size / 2, Size = Size },
            totalText,
            ExpDifficulty,
            ExpBooster,
            ExpTotal,
            nextRank,
            scoreRank,
        ];

    /// <summary>The rule above the total, and the dark panel behind the experience.</summary>
    [Allows(LayoutFault.Hanging, "It lies behind the lower half")]
    sealed class Print : Cutout
    {
        protected override SKRect Area => new(20, 440, 964, 800);

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.Tint(Box(72, 455, 672, 458), PageEdge);
            canvas.Tint(Regular(62, 456, 10, 4, .1f), CoralLow);
            canvas.Lay(Bitten(new(40, 586, 944, 778), 18), Dusk, Night, Haze.Fade(.5f));
            canvas.Tint(Box(72, 705, 652, 707), Haze.Fade(.35f));
        }
    }

    sealed class ExpLine : Node
    {
        readonly Label amount;

        public ExpLine(string term, bool isTotal = false)
        {
            Alpha = 0;
            Caption = Side(0, Fonts.Label, isTotal ? 34 : 30, isTotal ? Cream : CreamQuiet);
            Caption.Term = term;
            amount = Side(1, Fonts.Title, isTotal ? 44 : 32, isTotal ? Lamp : Cream);
        }

        public Label Caption { get; }

        protected override Node[] Nodes => [Caption, amount];

        public Tween CountTo(int exp) =>
            new Sequence()
                .Call(() => SoundPlayer.Instance?.PlayUISound(Sounds.Gain))
                .Append(amount.Count(0, exp, CountSeconds, shown => $"{shown} EXP"))
                .Join(this.FadeTo(1, CountSeconds));

        static Label Side(float side, Face face, float size, SKColor colour) =>
            new()
            {
                At = (580 * side, 0),
                Pivot = (side, .5f),
                Size = (290, 58),
                Align = (side, .5f),
                Wraps = false,
                Face = face,
                TextSize = size,
                MinSize = Fonts.MinSize,
                Colour = colour,
            };
    }
}
