namespace MorvellanUI;

/// <summary>
/// The tooltip of the act counter, which sums up the run's spells, runes and orbs.
/// </summary>
public sealed class RunSummary : TooltipCard
{
    /// <summary>The height of the line about runes, which is missing before they are unlocked.</summary>
    readonly float runesHeight = ClientData.IsRuneUnlocked || Player.Runes.Any() ? 46 : 0;

    public RunSummary() => Size = (760, 324 + runesHeight);

    public static string Runes =>
        string.Join(
            ",",
            ((int[])[4, 3, 2, 1, 0]).Select(rank => Player.Runes.Count(rune => rune.Rank == rank))
        );

    public static string Orbs =>
        string.Join(
            ' ',
            OrbCount(EElement.Red, "ff5555"),
            OrbCount(EElement.Blue, "559599"),
            OrbCount(EElement.Yellow, "ffee5b"),
            OrbCount(EElement.Purple, "ff55ff")
        ) + $", {Player.EtherCount}";

    protected override Node[] Nodes =>
        [
            paper.Filling(),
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
                $"{Player.ReinforcableSpells.Length},{Player.ReinforcedSpells.Length}"
            ),
            .. runesHeight > 0 ? (Node[])[Line(156, "Runes", Runes)] : [],
            Line(156 + runesHeight, "Elements", Orbs),
            new Elements(ElementsPanelMode.PlayerElements)
            {
                Pivot = (0, .5f),
                At = (30, 244 + runesHeight),
            },
        ];

    static string OrbCount(EElement element, string colour) =>
        $"<color=#{colour}>{Player.Elements.Count(orb => orb.type == element)}</color>";

    static Label Line(float y, string name, string counts)
    {
        var label = new Label
        {
            At = (380, y),
            Size = (700, 44),
            TextSize = 28,
            Term = $"TopView/#Summary_{name}",
        };
        label.Set("Counts", counts);
        return label;
    }
}
