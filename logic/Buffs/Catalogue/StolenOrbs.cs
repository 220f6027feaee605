using static MorvellanLogic.EBuff;

namespace MorvellanLogic;

/// <summary>
/// Counts, by colour, the orbs that a monster has stolen. They return to the player's hand when the
/// monster dies.
/// </summary>
static class StolenOrbs
{
    public static readonly SBuff[] All =
    [
        new(ElementBlue) { actionUnit = GiveBack(EElement.Blue) },
        new(ElementGrey) { actionUnit = GiveBack(EElement.Grey) },
        new(ElementPurple) { actionUnit = GiveBack(EElement.Purple) },
        new(ElementRainbow) { actionUnit = GiveBack(EElement.Rainbow, reinforced: true) },
        new(ElementRed) { actionUnit = GiveBack(EElement.Red) },
        new(ElementYellow) { actionUnit = GiveBack(EElement.Yellow) },
    ];

    static ActionPassiveUnit<SBuff> GiveBack(EElement colour, bool reinforced = false) =>
        new()
        {
            onKilled = (buff, holder, death) =>
                death.Who == holder
                    ? SAction.ElementAdd(
                        holder,
                        colour,
                        buff.value,
                        reinforced,
                        EElementCont.Drawed
                    )
                    : [],
        };
}
