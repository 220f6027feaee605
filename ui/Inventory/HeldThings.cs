/*
 * Cells for the relics and runes a player holds, each able to enter itself into a shared tooltip
 * through Explain. A relic cell reads its live Relic and needs Refresh after a change, while a
 * rune cell keeps the id and rank it was made with.
 */
namespace MorvellanUI;

/// <summary>A relic with its counter, dimmed and crossed out while disabled.</summary>
sealed class HeldRelic : RelicCell, IExplained
{
    readonly Picture cross = new("Sticker/cross-mark") { Colour = Colours.HealthHigh };

    public HeldRelic(Relic relic)
    {
        Relic = relic;
        Picture.Path = $"Relic/{relic.id}";
        Refresh();
    }

    public Relic Relic { get; }

    protected override Node[] Nodes => [.. base.Nodes, cross];

    public void Refresh()
    {
        Picture.Lit = !Relic.isDisabled;
        cross.Active = Relic.isDisabled;
        // The counter shows always or only during a combat, depending on the relic's kind;
        // otherwise it is blank.
        Value.Text = Relic.Info.showType switch
        {
            SRelic.EShowType.Always => $"{Relic.value}",
            SRelic.EShowType.Combat when CombatData.HasCurrentCombat => $"{Relic.value}",
            _ => "",
        };
    }

    /// <summary>
    /// Keyed by id, so explaining the same relic twice leaves one entry.
    /// </summary>
    public void Explain(STooltip info) => info.relics[Relic.id] = (Relic.value, Relic.isDisabled);

    /// <summary>
    /// The cross follows the cell's size: in a cell of 100 it is 50 wide and placed at 72, towards
    /// the far corner.
    /// </summary>
    protected override void Arrange()
    {
        base.Arrange();
        (cross.Size, cross.At) = (Size * .5f, Size * .72f);
    }
}

sealed class HeldRune : RuneHexagon, IExplained
{
    readonly string id;
    readonly int rank;

    public HeldRune(int key, int rank)
    {
        (id, this.rank) = (RuneDef.GetId(key), rank);
        (Rune, Rank) = (id, rank);
    }

    public void Explain(STooltip info) => info.runes.Add((id, rank));
}
