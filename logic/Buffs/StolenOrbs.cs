using static MorvellanLogic.EBuff;

namespace MorvellanLogic;

/// <summary>
/// What a thief has taken from the player, by colour. When it dies the orbs are back in the
/// player's hand.
/// </summary>
static class StolenOrbs
{
    public static readonly SBuff[] All =
    [
        new(ElementRed) { actionUnit = GiveBack(EElement.Red) },
        new(ElementRedReinforced) { isDeprecated = true },
        new(ElementBlue) { actionUnit = GiveBack(EElement.Blue) },
        new(ElementBlueReinforced) { isDeprecated = true },
        new(ElementYellow) { actionUnit = GiveBack(EElement.Yellow) },
        new(ElementYellowReinforced) { isDeprecated = true },
        new(ElementPurple) { actionUnit = GiveBack(EElement.Purple) },
        new(ElementPurpleReinforced) { isDeprecated = true },
        new(ElementGrey) { actionUnit = GiveBack(EElement.Grey) },
        new(ElementRainbow) { actionUnit = GiveBack(EElement.Rainbow, reinforced: true) },
        // names shield in texts; nobody holds it
        new(Shield) { showValue = false },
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
