using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Entry builders and hooks that relics of several tiers use.</summary>
static class SharedRelicParts
{
    /// <summary>casts passive spells for nothing as the fight begins</summary>
    public static SRelic WaistPocket(string name, EDropType dropType, int spells) =>
        new(name, dropType)
        {
            Tags = [Tag.Passive],
            funcs = [Is(spells)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.SpellUse(owner, RANDOM, ESpellSelectFilter.Passive, relic.Func(0)),
            },
        };

    /// <summary>
    /// once for each passive spell that the player casts, however often it takes effect
    /// </summary>
    public static ActionPassiveUnit<SRelic> OnPurple(Func<SRelic, Character, SAction> answer) =>
        new() { onUseSpellAction = Each(ESpellType.Passive, answer) };

    public static SRelic Bowl(string name, EDropType dropType, int orbs) =>
        new(name, dropType)
        {
            Tags = [Tag.Draw],
            funcs = [Is(orbs)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Keep(relic.Func(0)) },
        };

    public static SAction GiveBoth(SRelic relic, int points) =>
        points > 0 ? [relic.SelfBuff(0, points), relic.SelfBuff(1, points)] : [];

    public static Func<SRelic, Character, SElement, SAction> OnGrey(Func<SRelic, SAction> answer) =>
        (relic, _, orb) => orb == SElement.grey ? answer(relic) : [];

    /// <summary>whenever anybody gains the first buff of its list, monsters included</summary>
    public static ActionPassiveUnit<SRelic> OnGain(Func<SRelic, SAction> answer) =>
        new()
        {
            onAfterBuffAction = (relic, _, gain) =>
                gain.Kind == relic.buffs![0] && gain.Gain > 0 ? answer(relic) : [],
        };
}
