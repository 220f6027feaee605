using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// What many entries of the relic catalogue share.
static class RelicHooks
{
    /// each of its buffs, as much as the number at the same place
    public static SAction GiveBuffs(SRelic relic, Character v) =>
        [.. relic.buffs!.Select((buff, i) => SelfBuff(v, buff, relic.Func(i)))];

    /// more orbs in the next draw of a turn
    public static SAction DrawOnce(SRelic relic, Character v) =>
        Draw(v, relic.Func(0), ETimeLimit.ONCE, EElement.None);

    /// more orbs in every draw of the fight
    public static SAction DrawAlways(SRelic relic, Character v) =>
        Draw(v, relic.Func(0), ETimeLimit.BATTLE, EElement.None);

    public static SAction DrawNow(SRelic relic, Character v, int value = 0) =>
        Draw(v, relic.Func(value), ETimeLimit.NOW, EElement.None);
}
