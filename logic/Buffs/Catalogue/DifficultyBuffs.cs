/*
 * Describes buffs as data: numbers are delegates looked up by name through buff.Func, so player
 * options and relics are read when a number is asked for, not when the table is built. Hooks in
 * actionUnit return an SAction, and an empty one means nothing happens. Restriction is the entry
 * that leans on the helpers: ResetCastLimit refills its value to CastLimit at turn start, and its
 * spell hook then spends a point per cast until none is left.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// Buffs that difficulty options put on the player, on bosses and on demonized monsters.
/// </summary>
static class DifficultyBuffs
{
    /// <summary>
    /// The funcDic keys are plain strings, so a misspelt key in a hook still compiles.
    /// PiercingDemon and SteelDemon name their keys after the buffs they list, and the two sets of
    /// names should be changed together. Overconsumption passes 1 to Every per spell, so it drops
    /// an orb on every fifth spell, or on every spell in the plus form, where Count is 1.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(Deathtrap, isDebuff: true)
        {
            // The hook compares the round counter with Value by equality, not by a threshold. If
            // Value gives 4, a fight that ends in round 4 costs the holder 40 Absolute damage,
            // while one that ends in round 3 or 5 costs nothing. The holder is passed as both
            // attacker and target.
            funcDic = new() { ["Value"] = Own, ["Damage"] = Is(40) },
            actionUnit = new()
            {
                // Runs after every other hook at the end of a won fight.
                [AfterCombatOver] = (buff, holder) =>
                    CombatData.RoundCounter == buff.Func("Value")
                        ? SAction.Attack(holder, buff.Func("Damage"), EDamageType.Absolute, holder)
                        : [],
            },
        },
        new(Demonized) { showValue = false },
        new(FastBoss)
        {
            showValue = false,
            funcDic = new()
            {
                ["Rate"] = _ => Player.SumOptions(EOption.FastBoss_Lv1, 10, 50),
                ["Action"] = Is(2),
            },
        },
        new(GiantDemon)
        {
            showValue = false,
            funcDic = new() { ["Rate"] = Is(100) },
        },
        new(Overconsumption, isDebuff: true)
        {
            minValue = 0,
            funcDic = new() { ["Count"] = Is(5), ["Drop"] = Is(1) },
            actionUnit = new()
            {
                onSpellAction = (buff, holder, _) =>
                    buff.Every(
                        buff.Func("Count"),
                        1,
                        SAction.Drop(holder, EElement.None, buff.Func("Drop"), false)
                    ),
            },
            plus = new() { funcDic = new() { ["Count"] = Is(1) } },
        },
        new(PiercingDemon)
        {
            showValue = false,
            buffs = [Spear, Piercing],
            funcDic = new() { ["Spear"] = Is(3), ["Piercing"] = Is(3) },
        },
        new(Restriction, isDebuff: true)
        {
            minValue = 0,
            funcs = [CastLimit],
            funcDic = new() { ["Amount"] = CastLimit, ["Damage"] = Is(1) },
            actionUnit = new()
            {
                [TurnStart] = ResetCastLimit,
                onSpellAction = (buff, holder, _) =>
                    buff.value < 1
                        ? SAction.HealMax(holder, -buff.Func("Damage"), holder)
                        : buff.Lose(1),
            },
        },
        new(SteelDemon)
        {
            showValue = false,
            buffs = [AbsoluteBarrier, Immune, BloodyShield, ThickSkin],
            funcDic = new()
            {
                ["AbsoluteBarrier"] = Is(1),
                ["Immune"] = Is(3),
                ["BloodyShield"] = Is(5),
                ["ThickSkin"] = Is(5),
            },
        },
    ];

    /// <summary>
    /// How many spells can be cast in a turn before each one costs maximum health.
    /// </summary>
    static int CastLimit(SBuff buff) =>
        (Player.HasOption(EOption.Restriction_Lv2) ? 3 : 10)
        + (Player.GetCustomRelic(PaperOil)?.Func("Amount") ?? 0);

    /// <summary>
    /// Tops the value up to the limit instead of adding a full limit each turn, so unspent casts
    /// don't pile up. With a limit of 10 and 4 left it gains 6. With 12 left, after the limit has
    /// shrunk, it gains -2 and comes down to 10. A negative value counts as 0.
    /// </summary>
    static SAction ResetCastLimit(SBuff buff, Character holder)
    {
        // Runs as a statement of its own, so its result is not part of the returned action. The
        // amount is worked out after it, through CastLimit, which adds the relic's Amount or 0
        // when the player lacks the relic.
        buff.OnRelic(PaperOil);
        return buff.Gain(buff.Func("Amount") - Math.Max(0, buff.value));
    }
}
