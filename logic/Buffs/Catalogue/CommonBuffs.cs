/*
 * Describes the helpful buffs as data: related buffs, numbers given as functions, and handlers for
 * moments of the turn or for events such as an attack, a buff gain or a spell. BuffManager merges
 * this array with the other groups, and a Buff takes a copy of its entry with the holder set, so
 * that the functions can read the holder's values. Handlers return the actions to run, or [] for
 * none. The longer ones are the methods below the array.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// Helpful buffs that spells, relics, runes and snacks give. Monsters hold many of them too.
/// </summary>
static class CommonBuffs
{
    /// <summary>
    /// BuffManager sorts the entries by BuffOrder, so a new kind must be added there or it is
    /// listed last. Numbers may be read with no holder, which is why BloodyShield falls back to 0
    /// for MagicResist: a value of 10 with MagicResist 3 gives (10 + 3) / 4 = 3 shield. Reflect and
    /// Retain lose nothing while RoundCounter is below 2. Illumination cancels against Inattentive,
    /// whose entry in Debuffs holds the opposite half of the rule, so change both together.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(AbsoluteBarrier)
        {
            // Entries in funcs are read by index and those in funcDic by name, so reordering funcs
            // changes what Func(0) and Func(1) mean to the handlers.
            funcs = [Is(1)],
            funcDic = new() { ["Limit"] = Is(1000), ["Decrease"] = Is(1) },
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func("Decrease")) },
        },
        new(Anger)
        {
            buffs = [MagicPower],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.SelfBuff(MagicPower, buff.Func(0)) : [],
            },
        },
        new(Armor)
        {
            buffs = [Shield, Poisoned],
            funcs = [Own, Is(1)],
            actionUnit = new() { [TurnEnd] = GiveArmorShield, onAfterBuffAction = CancelPoison },
        },
        new(BloodyShield)
        {
            buffs = [Shield, MagicResist],
            funcDic = new()
            {
                ["Shield"] = buff => (buff.value + (buff.owner?.GetBuff(MagicResist, 0) ?? 0)) / 4,
                ["MagicResist"] = Is(1),
                ["BloodyShield"] = Is(1),
                ["Decrease"] = Is(1),
            },
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.Func("BloodyShield")),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder
                        ?
                        [
                            buff.SelfShield(buff.Func("Shield")),
                            buff.SelfBuff(MagicResist, buff.Func("MagicResist")),
                        ]
                        : [],
            },
        },
        new(DoubleRed)
        {
            funcs = [Is(2), Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.value),
                onUseSpellAction = (buff, _, cast) =>
                    cast.info is { type: ESpellType.Red, SnackId: ESnack.None }
                        ? buff.Lose(buff.Func(1))
                        : [],
            },
        },
        new(Illumination)
        {
            buffs = [Inattentive, Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Inattentive)
                        ? SAction.CounterBuff(holder, buff.self, Inattentive)
                        : [],
            },
        },
        new(Immune) { buffs = [Poisoned] },
        new(LightSource)
        {
            buffs = [Illumination],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) =>
                    [buff.SelfBuff(Illumination, buff.Func(0)), buff.Lose(buff.Func(1))],
            },
        },
        new(MagicPower),
        new(MagicResist) { buffs = [Shield] },
        new(Piercing) { buffs = [Shield], funcs = [Is(1)] },
        new(PowerUp)
        {
            showValue = false,
            // Whoever does not hold the buff has -1.
            funcDic = new() { ["Value"] = static buff => Math.Max(0, buff.value) },
        },
        new(Reflect)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    buff.OnRelic(IceThronRelicB) || CombatData.RoundCounter < 2
                        ? []
                        : buff.Lose(buff.Func(1)),
                onAfterAttackAction = ReflectHit,
            },
        },
        new(Regeneration)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => [buff.SelfHeal(buff.Func(0)), buff.Lose(buff.Func(1))],
            },
        },
        new(Retain)
        {
            buffs = [Shield],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    CombatData.RoundCounter < 2 || (holder.Shield < 1 && buff.OnRelic(ConchShell))
                        ? []
                        : buff.Lose(buff.Func(0)),
            },
        },
        // Never held: the entry only lets descriptions refer to shield.
        new(Shield) { showValue = false },
        new(ThickSkin)
        {
            funcDic = new() { ["Percentage"] = Own, ["Decrease"] = Is(2) },
            actionUnit = new() { onAfterAttackAction = ReduceOnPierce },
        },
    ];

    /// <summary>
    /// Gives shield equal to Armor and then reduces Armor. Relics modify both amounts.
    /// </summary>
    static SAction GiveArmorShield(SBuff armor, Character holder)
    {
        int shield = armor.Func(0),
            loss = armor.Func(1);
        // Starts at 1 and takes only the part of a multiplier above 1, so a factor of 2 makes it 1
        // + (2 - 1) = 2.
        float scale = 1;
        // Adds the holder's amount of the second buff that the relic lists, or 0 if it is not
        // held. This comes before scaling: Armor 5 with a bonus of 3 at scale 2 gives 16 shield.
        armor.OnRelic(IceArmorRelicA, relic => shield += holder.GetBuff(relic.buffs![1], 0));
        armor.OnRelic(
            IceArmorRelicD,
            relic =>
            {
                scale += relic.Func(0) - 1;
                // With no loss, the condition on the last action below keeps it from running, and
                // Armor stays whole.
                loss = 0;
            }
        );
        return
        [
            armor
                .SelfShield((int)MathF.Floor(scale * shield))
                .SetCondition(action => action.value > 0),
            armor.Lose(loss).SetCondition(action => action.value != 0),
        ];
    }

    /// <summary>
    /// Armor and newly gained Poisoned cancel each other. With BlackFlame, a monster loses the
    /// Armor but keeps the Poisoned.
    /// </summary>
    static SAction CancelPoison(SBuff armor, Character holder, Buffed gain)
    {
        // The handler hears of other gains too, so anything but Poisoned on this holder is
        // ignored.
        if (!gain.Gives(holder, Poisoned))
            return [];
        // The smaller amount cancels. Armor 5 against a gain of 3 leaves Armor 2 and none of the
        // gain; Armor 2 against a gain of 5 leaves no Armor and 3 of the gain.
        int cancelled = Math.Min(armor.value, gain.Gain);
        // The condition rules out the player as holder, so the player's own Armor still cancels
        // Poisoned in the usual way.
        bool isPoisonKept = Player.OnCustomRelic(
            BlackFlame,
            condition: (_, player) => player != holder,
            showEffect: true
        );
        // Covers Poisoned arriving on Armor. Armor arriving on Poisoned is handled by the Poisoned
        // entry in Debuffs.
        return isPoisonKept
            ? armor.Lose(cancelled)
            : [armor.SelfBuff(Poisoned, -cancelled), armor.Lose(cancelled)];
    }

    /// <summary>
    /// Deals Reflect damage to the attacker after a direct hit. The relics show at every hit.
    /// </summary>
    static SAction ReflectHit(SBuff buff, Character holder, Attacked hit)
    {
        int damage = buff.Func(0);
        var type = EDamageType.Reflect;
        buff.OnRelic(ReflectiveShield, relic => damage += holder.GetBuff(relic.buffs![1], 0));
        // The types are flags, so the damage counts as both Reflect and Pierce.
        if (buff.OnRelic(IceThronRelicC))
            type |= EDamageType.Pierce;
        // Doubles when the hit cost no health. It follows the bonus above, so Reflect 4 with a
        // bonus of 2 deals 12, not 10.
        if (hit.LostHealth < 1 && buff.OnRelic(IceThronRelicD))
            damage *= 2;
        // The test for a direct hit on the holder sits on the action and not at the top of the
        // method, because an early return would also skip the relics.
        return SAction
            .Attack(holder, damage, type, hit.Attacker)
            .SetEffect("Damaged_Reflect")
            .SetCondition(_ => hit.IsDirect && hit.Target == holder);
    }

    /// <summary>
    /// Piercing damage reduces ThickSkin. LeatherFlux adds to the loss for any holder, the player
    /// included.
    /// </summary>
    static SAction ReduceOnPierce(SBuff buff, Character holder, Attacked hit)
    {
        // Lost shield counts as well as lost health, so a piercing hit that takes neither leaves
        // ThickSkin alone.
        if (
            hit.Target != holder
            || !hit.Type.Has(EDamageType.Pierce)
            || hit.LostHealth + hit.LostShield < 1
        )
            return [];
        int loss = buff.Func("Decrease");
        // No condition is passed here, unlike in CancelPoison, so the holder makes no difference.
        // The relic's amount is added to the base loss of 2 before the single Lose.
        Player.OnCustomRelic(
            LeatherFlux,
            (relic, _) => loss += relic.Func("Decrease"),
            showEffect: true
        );
        return buff.Lose(loss);
    }
}
