/*
 * Fills one table with definitions that carry flags and, for ExtraPocket, a number in the plus
 * form, but attach no hook, so an old save's buff can still be described without reacting to
 * combat events.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// Buffs that are no longer in use. They keep their entries because saves hold buffs by number.
/// </summary>
static class DeprecatedBuffs
{
    /// <summary>
    /// Sets isDeprecated on each entry by hand, so a buff moved into this list needs the flag as
    /// well. Keep isDebuff and showValue when moving one, since they are stated here and not
    /// derived from the flag.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(AbsorbDamage) { isDeprecated = true },
        new(Chemistry) { isDeprecated = true },
        new(Depressed, isDebuff: true) { isDeprecated = true },
        new(ElementBlueReinforced) { isDeprecated = true },
        new(ElementPurpleReinforced) { isDeprecated = true },
        new(ElementRedReinforced) { isDeprecated = true },
        new(ElementYellowReinforced) { isDeprecated = true },
        new(Endurance) { isDeprecated = true },
        new(Evaporation, isDebuff: true) { showValue = false, isDeprecated = true },
        new(Evasion) { isDeprecated = true },
        new(ExtraPocket)
        {
            isDeprecated = true,
            plus = new() { funcs = [Is(2)] },
        },
        new(Gamble) { isDeprecated = true },
        new(LightHouse) { isDeprecated = true },
        new(Pain) { isDeprecated = true },
        new(Stimulation) { isDeprecated = true },
        new(Tenacity) { isDeprecated = true },
        new(Toxic, isDebuff: true) { isDeprecated = true },
        new(VoodooDoll, isDebuff: true) { isDeprecated = true },
    ];
}
