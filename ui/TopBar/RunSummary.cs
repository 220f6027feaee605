namespace MorvellanUI;

/// <summary>
/// The tooltip of the act counter, which sums up the run's runes and orbs.
/// </summary>
public sealed class RunSummary : TooltipCard
{
    /// <summary>The line about runes is missing before they are unlocked.</summary>
    readonly bool showsRunes = ClientData.IsRuneUnlocked || Player.Runes.Any();

    public RunSummary() => Size = showsRunes ? (760, 274) : (520, 212);

    public static string Runes =>
        string.Join(
            ",",
            ((int[])[4, 3, 2, 1, 0]).Select(rank => Player.Runes.Count(rune => rune.Rank == rank))
        );

    protected override Node[] Nodes =>
        [
            paper.Filling(),
            new Label
            {
                Pivot = (0, .5f),
                At = (30, 48),
                Size = (460, 56),
                Face = Fonts.Title,
                TextSize = 40,
                Term = "TopView/#Summary_Title",
            },
            .. showsRunes ? (Node[])[RunesLine()] : [],
            new Elements(ElementsPanelMode.PlayerElements)
            {
                Pivot = (0, .5f),
                At = (30, Height - 80),
            },
        ];

    static Label RunesLine()
    {
        var label = new Label
        {
            At = (380, 110),
            Size = (700, 44),
            TextSize = 28,
            Term = "TopView/#Summary_Runes",
        };
        label.Set("Counts", Runes);
        return label;
    }
}
