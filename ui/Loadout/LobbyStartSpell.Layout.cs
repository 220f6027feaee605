namespace MorvellanUI;

partial class LobbyStartSpell
{
    /// <summary>The place behind the slots of both deck panels.</summary>
    internal static readonly Scenery Wood = Horizon.Of(FernWood.Colours, 700);

    readonly StartSpellSlot[] fixedSlots =

        [
            .. StartSpells.Fixed.Select(
                (_, i) => new StartSpellSlot { At = (416 + i * 248, 489), IsFixed = true }
            ),
        ],
        changeableSlots =

        [
            .. UserSpellPageData.Defaults.Select(
                (_, i) => new StartSpellSlot { At = (168 + i * 248, 826) }
            ),
        ];

    readonly Label countLabel = Labels.Title((110, 90), 200, 60, LampHigh);

    readonly PaperButton reset = new()
    {
        At = (168, 586),
        Size = (220, 76),
        TextSize = 32,
        Term = "Loadout/#Reset",
        Paper = ButtonPaper.Night,
    };

    readonly PickGrid grid = new(PickKind.Spells, top: 990)
    {
        Favorites = static () => StartSpells.userSpellData.favorites,
        CountOf = StartSpells.CopiesLeft,
    };

    protected override Node[] Nodes =>
        [
            new PageStage(Wood),
            new Shelf(634),
            .. fixedSlots,
            Tally(),
            reset,
            .. changeableSlots,
            grid,
            pageSelector,
        ];

    NightSheet Tally()
    {
        var sheet = new NightSheet { At = (168, 462), Size = (220, 140) };
        sheet.Add(Labels.Words((110, 34), 200, 30, CreamQuiet).Saying("Loadout/#Changed"));
        sheet.Add(countLabel);
        sheet.ExplainAs("SpellSwaps");
        return sheet;
    }
}
