using static MorvellanLogic.Moment;
using static MorvellanLogic.SAction;
using Hook = MorvellanLogic.ActionPassiveUnit<MorvellanLogic.SRelic>.TimeHook;

namespace MorvellanLogic;

/// What many entries of the relic catalogue share.
static class RelicHooks
{
    public static Dictionary<ESpellTag, int> Tags(params (ESpellTag Tag, int Weight)[] tags) =>
        tags.ToDictionary(tag => tag.Tag, tag => tag.Weight);

    public static ActionPassiveUnit<SRelic> At(float time, Hook hook) =>
        new() { [time] = hook };

    public static ActionPassiveUnit<SRelic> AtStart(Hook hook) => At(CombatStart, hook);

    /// each of its buffs, as much as the number at the same place
    public static SAction GiveBuffs(SRelic relic, Character v)
    {
        var gifts = relic.buffs!.Select((buff, i) => SelfBuff(v, buff, relic.Func(i))).ToArray();
        return gifts is [var gift] ? gift : Concatenate(gifts);
    }

    /// more orbs in the next draw of a turn
    public static SAction DrawOnce(SRelic relic, Character v) =>
        Draw(v, relic.Func(0), ETimeLimit.ONCE, EElement.None);

    /// more orbs in every draw of the fight
    public static SAction DrawAlways(SRelic relic, Character v) =>
        Draw(v, relic.Func(0), ETimeLimit.BATTLE, EElement.None);

    public static SAction DrawNow(SRelic relic, Character v, int value = 0) =>
        Draw(v, relic.Func(value), ETimeLimit.NOW, EElement.None);
}
