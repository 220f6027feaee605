namespace MorvellanLogic;

/// <summary>Hooks that buffs in several catalogue files use.</summary>
static class SharedBuffHooks
{
    /// <summary>its first buff for every so many orbs of a colour spent</summary>
    public static Func<SBuff, Character, SElement[], SAction> EveryOrbs(EElement colour) =>
        (buff, _, orbs) =>
            buff.Every(
                buff.Func(1),
                orbs.Count(orb => orb.type == colour),
                buff.SelfBuff(buff.buffs![0], buff.Func(0))
            );
}
