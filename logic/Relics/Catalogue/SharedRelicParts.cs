using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Entry builders and hooks that relics of several tiers use.</summary>
static class SharedRelicParts
{
    /// <summary>A relic that casts random passive spells for free when a fight starts.</summary>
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
    /// Runs a hook once per passive spell cast, however often the spell is activated.
    /// </summary>
    public static ActionPassiveUnit<SRelic> OnPassiveSpell(Func<SRelic, Character, SAction> hook) =>
        new() { onUseSpellAction = Each(ESpellType.Passive, hook) };

    public static SRelic Bowl(string name, EDropType dropType, int orbs) =>
        new(name, dropType)
        {
            Tags = [Tag.Draw],
            funcs = [Is(orbs)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Keep(relic.Func(0)) },
        };

    public static SAction GiveBoth(SRelic relic, int points) =>
        points > 0 ? [relic.SelfBuff(0, points), relic.SelfBuff(1, points)] : [];

    public static Func<SRelic, Character, SElement, SAction> OnGreyOrb(
        Func<SRelic, SAction> hook
    ) => (relic, _, orb) => orb == SElement.grey ? hook(relic) : [];

    /// <summary>
    /// Runs a hook when any character, monsters included, gains the first listed buff.
    /// </summary>
    public static ActionPassiveUnit<SRelic> OnBuffGained(Func<SRelic, SAction> hook) =>
        new()
        {
            onAfterBuffAction = (relic, _, gain) =>
                gain.Kind == relic.buffs![0] && gain.Gain > 0 ? hook(relic) : [],
        };
}
