namespace MorvellanLogic;

/// What a thief has taken from the player, by colour. When it dies the orbs are back in the player's hand.
static class StolenOrbs
{
    public static readonly SBuff[] All =
    [
        new(EBuff.ElementRed) { actionUnit = GiveBack(EElement.Red) },
        new(EBuff.ElementRedReinforced) { isDeprecated = true },
        new(EBuff.ElementBlue) { actionUnit = GiveBack(EElement.Blue) },
        new(EBuff.ElementBlueReinforced) { isDeprecated = true },
        new(EBuff.ElementYellow) { actionUnit = GiveBack(EElement.Yellow) },
        new(EBuff.ElementYellowReinforced) { isDeprecated = true },
        new(EBuff.ElementPurple) { actionUnit = GiveBack(EElement.Purple) },
        new(EBuff.ElementPurpleReinforced) { isDeprecated = true },
        new(EBuff.ElementGrey) { actionUnit = GiveBack(EElement.Grey) },
        new(EBuff.ElementRainbow) { actionUnit = GiveBack(EElement.Rainbow, reinforced: true) },

        // names shield in texts; nobody holds it
        new(EBuff.Shield) { showValue = false },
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
                    : SAction.None(),
        };
}
