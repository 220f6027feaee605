namespace MorvellanUI;

/// <summary>
/// The tooltip of the act counter, which sums up the run's spells, runes and orbs.
/// </summary>
public sealed class RunSummary : Node
{
    readonly TooltipPaper paper = new();

    public RunSummary()
    {
        Size = (760, 406);
        paper.Fill();
    }

    protected override Node[] Nodes =>
        [
            paper,
            new Label
            {
                At = (380, 48),
                Size = (700, 56),
                Face = Fonts.Title,
                TextSize = 40,
                Term = "TopView/#Summary_Title",
            },
            Line(
                110,
                "Spells",
                ("Strengthened", $"{Player.ReinforcedSpells.Length}"),
                ("Plain", $"{Player.ReinforcableSpells.Length}")
            ),
            Line(156, Player.Runes is [] ? "NoRunes" : "Runes", ("Grades", RuneGrades)),
            Line(202, "Ether", ("Count", $"{Player.EtherCount}")),
            Line(248, "Orbs"),
            new Elements(ElementsPanelMode.PlayerElements) { At = (380, 326) },
        ];

    /// <summary>The number of runes of each grade that came along, from the best down.</summary>
    static string RuneGrades =>
        string.Join(
            ", ",
            Player
                .Runes.CountBy(static rune => rune.Rank)
                .OrderByDescending(static grade => grade.Key)
                .Select(static grade => $"{{[Rune/#RuneRank_{grade.Key}]}} {grade.Value}")
        );

    static Label Line(float y, string name, params (string Name, string Value)[] numbers)
    {
        var label = new Label
        {
            At = (380, y),
            Size = (700, 44),
            TextSize = 28,
            Term = $"TopView/#Summary_{name}",
        };
        foreach (var (parameter, value) in numbers)
            label.Set(parameter, value);
        return label;
    }
}
