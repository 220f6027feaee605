/*
 * Lists each rune with its type, its id and one value per rank, and supplies the effects that some
 * of them have in a fight. A rune acts through hooks: onTimeActions maps a moment such as
 * CombatStart to a method here, and onSpellAction answers a cast. A hook receives the rune, the
 * player and the rank, reads its amount with GetValue, and returns an SAction that describes the
 * effect. Runes without hooks only provide numbers, which other code reads by id, as RunIntro does
 * for the start reward.
 */
using static MorvellanLogic.Moment;
using static MorvellanLogic.RuneId;
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>
/// The catalogue of runes. The rule of a rune without hooks stands where <see cref="RuneId"/> says.
/// </summary>
public static class Rune
{
    public enum EState
    {
        /// <summary>Not owned.</summary>
        Locked,
        Normal,
        Equipped,
        InStock,

        /// <summary>No rune.</summary>
        Invalid,
    }

    /// <summary>The number of ranks.</summary>
    public const int MAX_LVL = 5;

    /// <summary>
    /// The five values run from the lowest rank to the highest and match MAX_LVL. An entry hooked
    /// to GiveBuff, GiveBuffs, GiveBuffForPassive or DebuffRandomEnemy must also set buffs, since
    /// those methods read it without a null check. The ids have to match the names registered in
    /// RuneDef, which turns them into the keys that saves hold. The last two entries are
    /// placeholders worth 0 at every rank.
    /// </summary>
    public static readonly List<SRune> infos =
    [
        new(ERuneType.Power, Rune_Attack, [4, 8, 16, 24, 32]),
        new(ERuneType.Power, Rune_Shield, [4, 8, 16, 24, 32]) { buffs = [EBuff.Shield] },
        new(ERuneType.Power, Rune_Light, [4, 8, 16, 24, 32]) { buffs = [EBuff.Illumination] },
        new(ERuneType.Health, Rune_HP, [5, 10, 20, 30, 40]),
        new(ERuneType.Element, "Rune_Draw", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = DrawMore },
        },
        new(ERuneType.Heal, "Rune_HealByWin", [2, 4, 8, 12, 16])
        {
            onTimeActions = new() { [CombatEnd] = Heal },
        },
        new(ERuneType.Heal, Rune_HealByRest, [4, 8, 16, 24, 32]),
        new(ERuneType.Health, Rune_HealByEnchant, [1, 2, 4, 6, 8]),
        new(ERuneType.Heal, Rune_HealByOasis, [2, 4, 8, 12, 16]),
        new(ERuneType.Spell, Rune_AutoEnchant, [5, 10, 20, 30, 40]),
        new(ERuneType.Buff, "Rune_Resist", [1, 2, 4, 6, 8])
        {
            buffs = [EBuff.Immune, EBuff.BloodyShield],
            onTimeActions = new() { [CombatStart] = GiveBuffs },
        },
        new(ERuneType.Fog, Rune_FogResist, [1, 2, 4, 6, 8]),
        new(ERuneType.Damage, "Rune_RandomAttackEveryCombat", [3, 6, 12, 18, 24])
        {
            onTimeActions = new() { [CombatStart] = HitByMaxHealth },
        },
        new(ERuneType.Damage, "Rune_RandomAttackEveryTurn", [1, 2, 4, 6, 8])
        {
            onTimeActions = new() { [TurnStart] = HitByHealth },
        },
        new(ERuneType.Spell, Rune_Spell, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, Rune_RedSpell, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, Rune_BlueSpell, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, Rune_YellowSpell, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, Rune_PurpleSpell, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, Rune_Enchant, [1, 2, 4, 6, 8]),
        new(ERuneType.Health, Rune_MaxHpByEventCombatWin, [1, 2, 4, 6, 8]),
        new(ERuneType.Health, Rune_MaxHpByEliteWin, [2, 4, 8, 12, 16]),
        new(ERuneType.Health, Rune_MaxHpByBossWin, [3, 6, 12, 18, 24]),
        new(ERuneType.Merchant, Rune_Discount, [8, 16, 32, 48, 64]),
        new(ERuneType.Heal, Rune_HealByMerchant, [4, 8, 16, 24, 32]),
        new(ERuneType.Heal, Rune_HealByRelicBox, [4, 8, 16, 24, 32]),
        new(ERuneType.Fog, Rune_PushFogByRelicBoxOrMerchant, [0, 1, 2, 3, 4]),
        new(ERuneType.Fog, Rune_PushEveryMap, [1, 2, 4, 6, 8]),
        new(ERuneType.Merchant, Rune_HalfDiscountRandom, [1, 2, 4, 6, 8]),
        StartingBuff("Rune_RedPower", EBuff.MagicPower, [1, 2, 4, 6, 8]),
        StartingBuff("Rune_BluePower", EBuff.MagicResist, [1, 2, 4, 6, 8]),
        StartingBuff("Rune_ArmorEveryCombat", EBuff.Armor, [0, 3, 6, 9, 12]),
        StartingBuff("Rune_PenetrateEveryCombat", EBuff.Piercing, [0, 4, 8, 12, 16]),
        StartingBuff("Rune_LightSourceEveryCombat", EBuff.LightSource, [0, 3, 6, 9, 12]),
        new(ERuneType.Fog, Rune_PushFogByEliteWin, [1, 2, 4, 6, 8]),
        new(ERuneType.Element, "Rune_SaveRedElement", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = KeepMore },
        },
        new(ERuneType.Relic, Rune_Relic, [0, 1, 2, 3, 4]),
        new(ERuneType.Fog, Rune_PushFogByOasis, [0, 1, 2, 3, 4]),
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
        StartingBuff("Rune_Regeneration", EBuff.Regeneration, [1, 2, 4, 6, 8]),
        new(ERuneType.Element, Rune_Ether, [0, 1, 2, 3, 4]),
        new(ERuneType.Gold, Rune_GoldFromBossElite, [20, 40, 80, 120, 160]),
        new(ERuneType.Element, "Rune_DrawTurnHalf", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = AddGrey, [TurnStart] = DrawOnEvenTurns },
        },
        StartingBuff("Rune_Bulletproof", EBuff.ThickSkin, [10, 20, 40, 60, 80]),
        new(ERuneType.Gold, Rune_Golden, [8, 15, 30, 45, 60]),
        StartingBuff("Rune_Anger", EBuff.Anger, [0, 1, 2, 3, 4]),
        new(ERuneType.Spell, "Rune_Persist", [0, 1, 2, 3, 4])
        {
            onTimeActions = new() { [CombatStart] = CastPassives },
        },
        new(ERuneType.Debuff, "Rune_Ignite", [0, 3, 6, 9, 12])
        {
            buffs = [EBuff.Poisoned],
            onTimeActions = new() { [CombatStart] = DebuffRandomEnemy },
        },
        new(ERuneType.Debuff, "Rune_Wounded", [1, 2, 4, 6, 8])
        {
            buffs = [EBuff.Wounded],
            onTimeActions = new() { [CombatStart] = DebuffRandomEnemy },
        },
        StartingBuff("Rune_Reflect", EBuff.Reflect, [0, 3, 6, 9, 12]),
        new(ERuneType.Etc, "Rune_Unknown", [0, 0, 0, 0, 0]),
        new(ERuneType.Etc, "Rune_None", [0, 0, 0, 0, 0]),
    ];

    /// <summary>A rune that gives the player a buff when a fight starts.</summary>
    static SRune StartingBuff(string name, EBuff buff, int[] values) =>
        new(ERuneType.Buff, name, values)
        {
            buffs = [buff],
            onTimeActions = new() { [CombatStart] = GiveBuff },
        };

    /// <summary>
    /// Uses only the first buff of the list; a rune that should give several needs GiveBuffs.
    /// </summary>
    static SAction GiveBuff(SRune rune, CharacterPlayer player, int rank) =>
        SelfBuff(player, rune.buffs![0], rune.GetValue(rank));

    /// <summary>
    /// Each buff gets the full value, not a share of it: at value 4, Rune_Resist gives 4 Immune and
    /// 4 BloodyShield in one combined action.
    /// </summary>
    static SAction GiveBuffs(SRune rune, CharacterPlayer player, int rank) =>
        [.. rune.buffs!.Select(buff => SelfBuff(player, buff, rune.GetValue(rank)))];

    /// <summary>
    /// Builds the same action as GiveBuff for whatever spell is cast, and lets the condition hold
    /// it back unless that spell is passive.
    /// </summary>
    static SAction GiveBuffForPassive(
        SRune rune,
        CharacterPlayer player,
        int rank,
        SSpellParams cast
    ) => GiveBuff(rune, player, rank).SetCondition(_ => cast.info.type == ESpellType.Passive);

    /// <summary>
    /// The target is chosen by OnRandomTarget, which passes it to the lambda; only the first buff
    /// of the list is applied.
    /// </summary>
    static SAction DebuffRandomEnemy(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Buff(player, rune.buffs![0], rune.GetValue(rank), to));

    /// <summary>
    /// The health is read inside the lambda because the target is not known earlier. At value 12,
    /// an enemy with 260 maximum health takes 31 (31.2 cut off), while one with 40 takes the
    /// minimum of 12, since its share would be only 4.
    /// </summary>
    static SAction HitByMaxHealth(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Hit(player, rune.GetValue(rank), to, to.HealthMax));

    /// <summary>
    /// Based on current health, so the damage shrinks as the enemy weakens. At 100 health or less
    /// the share cannot exceed the value, and the minimum decides.
    /// </summary>
    static SAction HitByHealth(SRune rune, CharacterPlayer player, int rank) =>
        OnRandomTarget(player, to => Hit(player, rune.GetValue(rank), to, to.Health));

    /// <summary>
    /// Deals <c>value</c> percent of <c>health</c> as piercing damage, but at least <c>value</c>.
    /// </summary>
    static SAction Hit(CharacterPlayer player, int value, Character to, int health) =>
        Attack(player, Math.Max(value, (int)(value / 100f * health)), EDamageType.Pierce, to);

    static SAction Heal(SRune rune, CharacterPlayer player, int rank) =>
        SelfHeal(player, rune.GetValue(rank));

    /// <summary>
    /// Asks for the extra draw with the limit ONCE, whereas DrawOnEvenTurns, which runs at the
    /// start of a turn, uses NOW.
    /// </summary>
    static SAction DrawMore(SRune rune, CharacterPlayer player, int rank) =>
        Draw(player, rune.GetValue(rank), ETimeLimit.ONCE, EElement.None);

    /// <summary>
    /// The added capacity has the limit BATTLE, so the hook asks for it again at the start of each
    /// fight.
    /// </summary>
    static SAction KeepMore(SRune rune, CharacterPlayer player, int rank) =>
        AddDrawCapacity(player, rune.GetValue(rank), ETimeLimit.BATTLE);

    /// <summary>
    /// Hooked to every TurnStart, with the round tested by the condition: rounds 2 and 4 draw, 1
    /// and 3 do not. The counter is read when the condition is evaluated, not when the action is
    /// built.
    /// </summary>
    static SAction DrawOnEvenTurns(SRune rune, CharacterPlayer player, int rank) =>
        Draw(player, rune.GetValue(rank), ETimeLimit.NOW, EElement.None)
            .SetCondition(_ => CombatData.RoundCounter % 2 == 0);

    /// <summary>
    /// Second hook of the rune that also uses DrawOnEvenTurns, with the same value for both: at 3,
    /// the fight starts with 3 grey elements and each even turn draws 3.
    /// </summary>
    static SAction AddGrey(SRune rune, CharacterPlayer player, int rank) =>
        ElementAdd(player, EElement.Grey, rune.GetValue(rank), false, EElementCont.Used);

    /// <summary>
    /// Casts half as many passive spells as the rune's value. An odd value is rounded up or down at
    /// random.
    /// </summary>
    static SAction CastPassives(SRune rune, CharacterPlayer player, int rank) =>
        Redefine(_ =>
        {
            // The value counts half casts. A value of 3 becomes 3 or 4 and gives 1 or 2 casts; a
            // value of 1 gives none or one. The random draw sits inside the lambda, so merely
            // building the action uses up no random number.
            int halves = rune.GetValue(rank);
            if (halves % 2 > 0)
                halves += Player.Range(0, 2, "");
            // Below 2 the division would give a count of 0, so SpellUse is skipped and an empty
            // action returned.
            return halves > 1
                ? SpellUse(player, ESpellSelectType.RANDOM, ESpellSelectFilter.Passive, halves / 2)
                : None();
        });
}
