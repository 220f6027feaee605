/*
 * Builds one buff per orb colour, all with the same death hook from ReturnOnDeath. The buff's
 * value is the number of orbs held, and only the rainbow entry gives its orbs back reinforced.
 */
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
        new(ElementBlue) { actionUnit = ReturnOnDeath(EElement.Blue) },
        new(ElementGrey) { actionUnit = ReturnOnDeath(EElement.Grey) },
        new(ElementPurple) { actionUnit = ReturnOnDeath(EElement.Purple) },
        new(ElementRainbow) { actionUnit = ReturnOnDeath(EElement.Rainbow, reinforced: true) },
        new(ElementRed) { actionUnit = ReturnOnDeath(EElement.Red) },
        new(ElementYellow) { actionUnit = ReturnOnDeath(EElement.Yellow) },
    ];

    /// <summary>
    /// The hook reads buff.value when it is called, so a blue buff at 3 adds three blue orbs. A
    /// death of anyone but the holder gives an empty action.
    /// </summary>
    static ActionPassiveUnit<SBuff> ReturnOnDeath(EElement colour, bool reinforced = false) =>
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
