using static MorvellanLogic.Moment;
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>
/// The catalogue of runes. Those without hooks are asked for by name where their rule stands.
/// </summary>
public static class Rune
{
    /// <summary>the number of ranks</summary>
    public const int MAX_LVL = 5;

    public static readonly List<SRune> infos =
    [
        new(ERuneType.Power, "Rune_Attack", [4, 8, 16, 24, 32]),
        new(ERuneType.Power, "Rune_Shield", [4, 8, 16, 24, 32]) { buffs = [EBuff.Shield] },
        new(ERuneType.Power, "Rune_Light", [4, 8, 16, 24, 32]) { buffs = [EBuff.Illumination] },
        new(ERuneType.Health, "Rune_HP", [5, 10, 20, 30, 40]),
        new(ERuneType.Element, "Rune_Draw", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = DrawMore },
        },
        new(ERuneType.Heal, "Rune_HealByWin", [2, 4, 8, 12, 16])
        {
            onTimeActions = new() { [CombatEnd] = Heal },
        },
        new(ERuneType.Heal, "Rune_HealByRest", [4, 8, 16, 24, 32]),
        new(ERuneType.Health, "Rune_HealByEnchant", [1, 2, 4, 6, 8]),
        new(ERuneType.Heal, "Rune_HealByOasis", [2, 4, 8, 12, 16]),
        new(ERuneType.Spell, "Rune_AutoEnchant", [5, 10, 20, 30, 40]),
        new(ERuneType.Buff, "Rune_Resist", [1, 2, 4, 6, 8])
        {
            buffs = [EBuff.Immune, EBuff.BloodyShield],
            onTimeActions = new() { [CombatStart] = GiveBuffs },
        },
        new(ERuneType.Fog, "Rune_FogResist", [1, 2, 4, 6, 8]),
        new(ERuneType.Damage, "Rune_RandomAttackEveryCombat", [3, 6, 12, 18, 24])
        {
            onTimeActions = new() { [CombatStart] = HitByMaxHealth },
        },
        new(ERuneType.Damage, "Rune_RandomAttackEveryTurn", [1, 2, 4, 6, 8])
        {
            onTimeActions = new() { [TurnStart] = HitByHealth },
        },
        new(ERuneType.Spell, "Rune_Spell", [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_RedSpell", [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_BlueSpell", [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_YellowSpell", [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_PurpleSpell", [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_Enchant", [1, 2, 4, 6, 8]),
        new(ERuneType.Health, "Rune_MaxHpByEventCombatWin", [1, 2, 4, 6, 8]),
        new(ERuneType.Health, "Rune_MaxHpByEliteWin", [2, 4, 8, 12, 16]),
        new(ERuneType.Health, "Rune_MaxHpByBossWin", [3, 6, 12, 18, 24]),
        new(ERuneType.Merchant, "Rune_Discount", [8, 16, 32, 48, 64]),
        new(ERuneType.Heal, "Rune_HealByMerchant", [4, 8, 16, 24, 32]),
        new(ERuneType.Heal, "Rune_HealByRelicBox", [4, 8, 16, 24, 32]),
        new(ERuneType.Fog, "Rune_PushFogByRelicBoxOrMerchant", [0, 1, 2, 3, 4]),
        new(ERuneType.Fog, "Rune_PushEveryMap", [1, 2, 4, 6, 8]),
        new(ERuneType.Merchant, "Rune_HalfDiscountRandom", [1, 2, 4, 6, 8]),
        Gift("Rune_RedPower", EBuff.MagicPower, [1, 2, 4, 6, 8]),
        Gift("Rune_BluePower", EBuff.MagicResist, [1, 2, 4, 6, 8]),
        Gift("Rune_ArmorEveryCombat", EBuff.Armor, [0, 3, 6, 9, 12]),
        Gift("Rune_PenetrateEveryCombat", EBuff.Piercing, [0, 4, 8, 12, 16]),
        Gift("Rune_LightSourceEveryCombat", EBuff.LightSource, [0, 3, 6, 9, 12]),
        new(ERuneType.Fog, "Rune_PushFogByEliteWin", [1, 2, 4, 6, 8]),
        new(ERuneType.Element, "Rune_SaveRedElement", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = KeepMore },
        },
        new(ERuneType.Relic, "Rune_Relic", [0, 1, 2, 3, 4]),
        new(ERuneType.Fog, "Rune_PushFogByOasis", [0, 1, 2, 3, 4]),
        new(ERuneType.Buff, "Rune_RedPowerByPurpleSpell", [0, 1, 2, 3, 4])
        {
            buffs = [EBuff.MagicPower],
            onSpellAction = GiveBuffForPassive,
        },
        new(ERuneType.Buff, "Rune_BluePowerByPurpleSpell", [0, 1, 2, 3, 4])
        {
            buffs = [EBuff.MagicResist],
            onSpellAction = GiveBuffForPassive,
        },
        Gift("Rune_Regeneration", EBuff.Regeneration, [1, 2, 4, 6, 8]),
        new(ERuneType.Element, "Rune_Ether", [0, 1, 2, 3, 4]),
        new(ERuneType.Gold, "Rune_GoldFromBossElite", [20, 40, 80, 120, 160]),
        new(ERuneType.Element, "Rune_DrawTurnHalf", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = AddGrey, [TurnStart] = DrawOnEvenTurns },
        },
        Gift("Rune_Bulletproof", EBuff.ThickSkin, [10, 20, 40, 60, 80]),
        new(ERuneType.Gold, "Rune_Golden", [8, 15, 30, 45, 60]),
        Gift("Rune_Anger", EBuff.Anger, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_Persist", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = CastPassives },
        },
        new(ERuneType.Debuff, "Rune_Ignite", [0, 3, 6, 9, 12])
        {
            buffs = [EBuff.Poisoned],
            onTimeActions = new() { [CombatStart] = Hex },
        },
        new(ERuneType.Debuff, "Rune_Wounded", [1, 2, 4, 6, 8])
        {
            buffs = [EBuff.Wounded],
            onTimeActions = new() { [CombatStart] = Hex },
        },
        Gift("Rune_Reflect", EBuff.Reflect, [0, 3, 6, 9, 12]),
        new(ERuneType.Etc, "Rune_Unknown", [0, 0, 0, 0, 0]),
        new(ERuneType.Etc, "Rune_None", [0, 0, 0, 0, 0]),
    ];

    /// <summary>a rune that gives a buff at the start of a fight</summary>
    static SRune Gift(string name, EBuff buff, int[] values) =>
        new(ERuneType.Buff, name, values)
        {
            buffs = [buff],
            onTimeActions = new() { [CombatStart] = GiveBuff },
        };

    static SAction GiveBuff(SRune rune, CharacterPlayer player, int rank) =>
        SelfBuff(player, rune.buffs![0], rune.GetValue(rank));

    static SAction GiveBuffs(SRune rune, CharacterPlayer player, int rank) =>
        [.. rune.buffs!.Select(buff => SelfBuff(player, buff, rune.GetValue(rank)))];

    static SAction GiveBuffForPassive(
        SRune rune,
        CharacterPlayer player,
        int rank,
        SSpellParams cast
    ) => GiveBuff(rune, player, rank).SetCondition(_ => cast.info.type == ESpellType.Passive);

    static SAction Hex(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Buff(player, rune.buffs![0], rune.GetValue(rank), to));

    static SAction HitByMaxHealth(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Hit(player, rune.GetValue(rank), to, to.HealthMax));

    static SAction HitByHealth(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Hit(player, rune.GetValue(rank), to, to.Health));

    /// <summary>as many percent of the health, and no less than the number itself</summary>
    static SAction Hit(CharacterPlayer player, int value, Character to, int health) =>
        Attack(player, Math.Max(value, (int)(value / 100f * health)), EDamageType.Pierce, to);

    static SAction Heal(SRune rune, CharacterPlayer player, int rank) =>
        SelfHeal(player, rune.GetValue(rank));

    static SAction DrawMore(SRune rune, CharacterPlayer player, int rank) =>
        Draw(player, rune.GetValue(rank), ETimeLimit.ONCE, EElement.None);

    static SAction KeepMore(SRune rune, CharacterPlayer player, int rank) =>
        AddDrawCapacity(player, rune.GetValue(rank), ETimeLimit.BATTLE);

    static SAction DrawOnEvenTurns(SRune rune, CharacterPlayer player, int rank) =>
        Draw(player, rune.GetValue(rank), ETimeLimit.NOW, EElement.None)
            .SetCondition(_ => CombatData.RoundCounter % 2 == 0);

    static SAction AddGrey(SRune rune, CharacterPlayer player, int rank) =>
        ElementAdd(player, EElement.Grey, rune.GetValue(rank), false, EElementCont.Used);

    /// <summary>
    /// Half as many spells as its number says; what is left over decides by chance.
    /// </summary>
    static SAction CastPassives(SRune rune, CharacterPlayer player, int rank) =>
        Redefine(_ =>
        {
            int halves = rune.GetValue(rank);
            if (halves % 2 > 0)
                halves += Player.Range(0, 2, "");
            return halves > 1
                ? SpellUse(player, ESpellSelectType.RANDOM, ESpellSelectFilter.Passive, halves / 2)
                : None();
        });
}
