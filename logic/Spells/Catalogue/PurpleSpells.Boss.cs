/*
 * Defines the boss-level purple cards, each built from the buff that it grants, a number and a
 * cost. Reinforcing changes the cost, and for some cards the number too. The entries have no
 * action of their own, except the two atmospheric ones, which share BuffForMaxHealth to take their
 * price in maximum health.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

public static partial class PurpleSpells
{
    /// <summary>
    /// Each entry has dropType Top and the Passive tag. Only two reinforced blocks replace the
    /// number: ShieldIgnorePassiveA goes from 3 to 5 and ExtinctionPassiveA from 2 to 3.
    /// </summary>
    public static readonly SSpellInfo[] Boss =
    [
        new(EBuff.GoldenHandle, 1, "ppr")
        {
            // The reinforced block gives only a cost, so the number stays 1.
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.BuffPattern, 0, "py")
        {
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("ppy"),
        },
        new(EBuff.TridentOfEvilSprits, 1, "ppy")
        {
            dropType = Top,
            tags = new()
            {
                [Tag.Ignite] = 5,
                [Tag.Concentration] = 3,
                [Tag.Passive] = 1,
            },
            reinforced = new("py"),
        },
        new(EBuff.Prism, 0, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.ShieldIgnorePassiveA, 3, "prr")
        {
            dropType = Top,
            tags = new() { [Tag.IgnoreShield] = 5, [Tag.Passive] = 1 },
            reinforced = new("pr") { funcs = [Is(5)] },
        },
        new(EBuff.ScaldPassiveC, 1, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.Scald] = 5, [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.FirePowerPassiveA, 1, "ppr")
        {
            dropType = Top,
            tags = new() { [Tag.FirePower] = 4, [Tag.Passive] = 1 },
            reinforced = new("pr"),
        },
        new(EBuff.IcePowerPassiveA, 1, "ppb")
        {
            dropType = Top,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Passive] = 1 },
            reinforced = new("pb"),
        },
        new(EBuff.ExtinctionPassiveA, 2, "ppp")
        {
            dropType = Top,
            tags = new() { [Tag.Extinction] = 5, [Tag.Passive] = 1 },
            reinforced = new("pp") { funcs = [Is(3)] },
        },
        new(EBuff.AtmosphericHeating, 1, "pprrr")
        {
            dropType = Top,
            tags = new() { [Tag.FirePower] = 2, [Tag.Passive] = 3 },
            funcDic = new() { ["Damage"] = Is(1) },
            actionFunc = BuffForMaxHealth,
            reinforced = new("prr"),
        },
        new(EBuff.AtmosphericCooling, 1, "ppbbb")
        {
            dropType = Top,
            tags = new() { [Tag.WaterPower] = 2, [Tag.Passive] = 3 },
            funcDic = new() { ["Damage"] = Is(1) },
            actionFunc = BuffForMaxHealth,
            reinforced = new("pbb"),
        },
    ];

    /// <summary>
    /// The minus sign turns the HealMax into a loss: with Damage at 1, maximum health changes by
    /// -1, and then one stack of the card's buff is added. An entry that uses this method needs a
    /// "Damage" key in its funcDic. The stack count is the literal 1, so changing the number in the
    /// entry's constructor does not change it here.
    /// </summary>
    static SAction BuffForMaxHealth(SSpellParams cast) =>
        [SAction.HealMax(cast.from, -cast.Func("Damage"), cast.Self), cast.SelfBuff(0, 1)];
}
