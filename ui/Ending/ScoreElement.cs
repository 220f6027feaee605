namespace MorvellanUI;

/// <summary>
/// One row of the tally: what was achieved, its points, how often, and their product.
/// </summary>
[Allows(LayoutFault.SameTip, "The rounds of all kinds of fights count alike")]
[Allows(LayoutFault.Unexplained, "Most names say what counts")]
public sealed class ScoreElement : Node
{
    public const float RowHeight = 56;

    /// <summary>
    /// These kinds count 11 minus the average number of turns, and name that average.
    /// </summary>
    static readonly Dictionary<EScore, string> averageParameters = new()
    {
        [EScore.TurnBattleAvgN] = "AVG_TURN",
        [EScore.TurnEliteBattleAvgN] = "AVG_TURN_ELITE",
        [EScore.TurnBossBattleAvgN] = "AVG_TURN_BOSS",
    };

    public ScoreElement(EScore score, int times, bool isStriped)
    {
        int points = ScoreDef.ScoreValue[score];
        TotalScore = points * times;
        Pivot = Vec2.Zero;
        Size = (888, RowHeight);
        var content = Cell(22, 530, 0, 32, Colours.Text, Fonts.Reading);
        if (averageParameters.TryGetValue(score, out string? parameter))
            content.Set(parameter, $"{11 - times}");
        content.Term = $"PopupScore/#Score_{score}";
        if (score is >= EScore.Damage0 and <= EScore.Damage6)
        {
            int damage = PlayerJourney.DamagePerScore(score - EScore.Damage0);
            content.Set("N", $"{damage}");
            this.ExplainAs("ScoreDamage", damage);
        }
        else if (Explanation(score) is { } keyword)
            this.ExplainAs(keyword);
        var timeText = TimeCell($"{points, 7}  X  {times, -3}");
        // The rows stand with their crosses in line.
        timeText.At = (640 - TimeCell($"{points, 7}").Preferred.X, 0);
        var totalColour = points < 0 ? Rgb(0xb3261a) : Colours.Text;
        Children =
        [
            new Stripe
            {
                At = Size / 2,
                Size = (Width, RowHeight - 2),
                Active = isStriped,
            },
            content,
            timeText,
            Cell(748, 120, 1, 36, totalColour, Fonts.Title, $"{TotalScore}"),
        ];
    }

    public int TotalScore { get; }

    /// <summary>The keyword of a row that its name does not explain.</summary>
    static string? Explanation(EScore score) =>
        score switch
        {
            EScore.SafeTile or EScore.RuneEmpty => $"Score{score}",
            EScore.GuardDamageOver50
            or EScore.TripleKill
            or EScore.ElementOneTurnDropOver10
            or EScore.ElementOneTurnUseOver20 => "ScoreOnce",
            _ => averageParameters.ContainsKey(score) ? "ScoreRounds" : null,
        };

    static Label TimeCell(string text) => Cell(0, 220, 0, 30, TextQuiet, Fonts.Label, text);

    static Label Cell(
        float left,
        float width,
        float align,
        float size,
        SKColor colour,
        Face face,
        string text = ""
    ) =>
        new()
        {
            At = (left, 0),
            Pivot = Vec2.Zero,
            Size = (width, RowHeight),
            Align = (align, .5f),
            Wraps = false,
            Face = face,
            TextSize = size,
            MinSize = Fonts.MinSize,
            Colour = colour,
            Text = text,
        };

    sealed class Stripe : Cutout
    {
        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas) =>
            canvas.Tint(Box(Bounds, 10), PageEdge.Fade(.16f));
    }
}
