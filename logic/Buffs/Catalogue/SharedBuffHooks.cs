namespace MorvellanLogic;

/// <summary>Hooks that buffs in several catalogue files use.</summary>
static class SharedBuffHooks
{
    /// <summary>
    /// Gives Func(0) of the first listed buff for every Func(1) orbs of a colour spent.
    /// </summary>
    public static Func<SBuff, Character, SElement[], SAction> BuffPerOrbs(EElement colour) =>
        (buff, _, orbs) =>
            buff.Every(
                buff.Func(1),
                orbs.Count(orb => orb.type == colour),
                buff.SelfBuff(buff.buffs![0], buff.Func(0))
            );
}
