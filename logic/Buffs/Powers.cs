using static MorvellanLogic.Moment;
using static MorvellanLogic.SAction;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// Strength, revival and revenge, and a few burdens among them.
static class Powers
{
    public static readonly SBuff[] All =
    [
        new(EBuff.MagicPower),
        new(EBuff.MagicResist) { buffs = [EBuff.Shield] },
        new(EBuff.MasterOfRed)
        {
            minValue = 0,
            buffs = [EBuff.MagicPower],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = EveryOrbs(EElement.Red) },
        },
        new(EBuff.MasterOfBlue)
        {
            minValue = 0,
            buffs = [EBuff.MagicResist],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = EveryOrbs(EElement.Blue) },
        },
        new(EBuff.MasterOfYellow)
        {
            minValue = 0,
            buffs = [EBuff.Illumination],
            funcs = [Is(2)],
            actionUnit = new() { onUsedAction = AnyOrb(EElement.Yellow) },
        },
        new(EBuff.MasterOfPurple)
        {
            minValue = 0,
            buffs = [EBuff.Regeneration],
            funcs = [Is(1)],
            actionUnit = new() { onUsedAction = AnyOrb(EElement.Purple) },
        },
        new(EBuff.MegaPhoenix)
        {
            minValue = 0,
            funcs = [Own, Is(1)],
            actionUnit = new() { onDeathDoor = Rise },
        },
        new(EBuff.Mud, isDebuff: true)
        {
            funcs = [Own],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    Redefine(_ =>
                        SpellDeny(
                            holder,
                            ESpellSelectType.RANDOM,
                            0,
                            Player.Range(1, buff.Func(0), "")
                        )
                    ),
            },
        },
        new(EBuff.PoisonousRevenge)
        {
            buffs = [EBuff.Poisoned],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.Target == holder
                        ? Buff(holder, EBuff.Poisoned, buff.Func(0), hit.Attacker)
                        : None(),
            },
        },
        new(EBuff.PowerIntegration)
        {
            buffs = [EBuff.MagicPower],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    Concatenate(
                        SelfBuff(holder, EBuff.MagicPower, buff.Func(0)),
                        buff.Gain(buff.Func(1))
                    ),
            },
        },
        new(EBuff.PowerOfCrowd)
        {
            buffs = [EBuff.MagicPower],
            funcs = [buff => buff.owner?.Camp?.Characters.Count() - 1 ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    SetBuff(holder, EBuff.MagicPower, buff.Func(0) - 1, holder)
                        .SetCondition(power => power.value != 0),
                onAfterSummonAction = (buff, holder, _) =>
                    SetBuff(holder, EBuff.MagicPower, buff.Func(0), holder),
            },
        },
        new(EBuff.PowerOfPain)
        {
            buffs = [EBuff.MagicPower],
            funcs = [_ => SpellBookCharacter.Instance?.Red ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    SelfBuff(holder, EBuff.MagicPower, buff.Func(0))
                        .SetCondition(power => power.value > 0),
            },
        },
        new(EBuff.Protection)
        {
            showValue = false,
            actionUnit = new()
            {
                onKilled = (buff, holder, death) =>
                    death.Who == holder.GetBuffCaster(buff.self) ? buff.Clear() : None(),
            },
        },
        new(EBuff.Reflect)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    buff.OnRelic("IceThronRelicB") || CombatData.RoundCounter < 2
                        ? None()
                        : buff.Lose(buff.Func(1)),
                onAfterAttackAction = Sting,
            },
        },
        new(EBuff.Regeneration)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    Concatenate(SelfHeal(holder, buff.Func(0)), buff.Lose(buff.Func(1))),
            },
        },
        new(EBuff.Resurrection)
        {
            buffs = [EBuff.Rock],
            funcs = [Is(1), Is(3)],
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    Concatenate(
                        PhaseRevive(holder, 1, true),
                        buff.Lose(buff.Func(0)),
                        SelfBuff(holder, EBuff.Rock, buff.Func(1))
                    ),
            },
        },
        new(EBuff.Retain)
        {
            buffs = [EBuff.Shield],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    CombatData.RoundCounter < 2 || (holder.Shield < 1 && buff.OnRelic("ConchShell"))
                        ? None()
                        : buff.Lose(buff.Func(0)),
            },
        },
        new(EBuff.Return)
        {
            funcs = [Own],
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    holder is CharacterEnemy { Summoner: { Health: > 0 } summoner }
                        ? Heal(holder, buff.Func(0), summoner)
                        : None(),
            },
        },
        new(EBuff.Rock)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    Concatenate(
                        buff.Lose(buff.Func(0)),
                        PhaseRevive(holder, 0, false).SetCondition(_ => buff.value < 1)
                    ),
            },
        },
        new(EBuff.SideEffect, isDebuff: true)
        {
            buffs = [EBuff.Wounded],
            funcs = [Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) => SelfBuff(holder, EBuff.Wounded, buff.Func(0)),
            },
        },
        new(EBuff.Shaking)
        {
            showValue = false,
            buffs = [EBuff.Armor],
            funcs = [Is(5), Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    holder.GetBuff(EBuff.Armor, -1) < 1
                        ? Concatenate(
                            SelfBuff(holder, EBuff.Armor, buff.Func(0)),
                            SpellDeny(holder, ESpellSelectType.RANDOM, 0, buff.Func(1))
                        )
                        : None(),
            },
        },
        new(EBuff.ShieldByPoison)
        {
            showValue = false,
            buffs = [EBuff.Poisoned, EBuff.Shield],
            actionUnit = new()
            {
                onAfterAttackAction = (_, holder, hit) =>
                    hit.LostShield > 0
                    && hit.Type.HasFlag(EDamageType.Poison)
                    && hit.Target.Camp != holder.Camp
                        ? SelfShield(holder, hit.LostShield, EShieldType.Plain)
                        : None(),
            },
        },
        new(EBuff.SnakesHouse)
        {
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    Concatenate(
                        PhaseRevive(holder, 1, true),
                        buff.Lose(1),
                        SelfBuff(holder, EBuff.PoisonousRevenge, -100),
                        SelfBuff(holder, EBuff.PoisonTeeth, 1),
                        SelfBuff(holder, EBuff.PoisonousRevenge, 1)
                    ),
            },
        },
        new(EBuff.Spear)
        {
            buffs = [EBuff.Piercing],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) => SelfBuff(holder, EBuff.Piercing, buff.Func(0)),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) && holder.GetBuff(EBuff.Piercing, -1) > 0
                        ? SelfBuff(holder, EBuff.Piercing, -buff.Func(1))
                        : None(),
            },
        },
        new(EBuff.Supernova)
        {
            showValue = false,
            buffs = [EBuff.Stardust],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect
                    && hit.IsLandedBy(holder)
                    && hit.Target != holder
                    && holder.GetBuff(EBuff.Stardust, -1) < 0
                        ? Buff(holder, EBuff.Stardust, buff.Func(0), hit.Target)
                        : None(),
            },
        },
        new(EBuff.Stardust, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new() { onUseSpellAction = TearUsed },
        },
        new(EBuff.Stimulation) { isDeprecated = true },
        new(EBuff.Stress)
        {
            minValue = 0,
            buffs = [EBuff.Illumination],
            funcs = [Is(10), Is(5)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Set(0),
                onSpellAction = (buff, holder, _) =>
                    buff.Every(
                        buff.Func(1),
                        1,
                        SelfBuff(holder, EBuff.Illumination, buff.Func(0))
                    ),
            },
        },
        new(EBuff.Tenacity) { isDeprecated = true },
        new(EBuff.UnderGround)
        {
            showValue = false,
            buffs = [EBuff.Ground, EBuff.Shield],
            funcs = [Is(30)],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, buff.self)
                        ? Concatenate(
                            SelfShield(holder, buff.Func(0), EShieldType.Plain),
                            ClearBuff(holder, EBuff.Ground)
                        )
                        : None(),
                onAfterAttackAction = (_, holder, hit) =>
                    hit.Target == holder && holder.Shield < 1
                        ? SelfBuff(holder, EBuff.Ground, 1)
                        : None(),
            },
        },
        new(EBuff.UltimateShield) { showValue = false, funcs = [Is(99), Is(1)] },
        new(EBuff.Uncertainty) { showValue = false },
    ];

    /// its first buff for every so many orbs of a colour spent
    static Func<SBuff, Character, SElement[], SAction> EveryOrbs(EElement colour) =>
        (buff, holder, orbs) =>
            buff.Every(
                buff.Func(1),
                orbs.Count(orb => orb.type == colour),
                SelfBuff(holder, buff.buffs![0], buff.Func(0))
            );

    /// its first buff once for a cast that was paid with any orb of a colour
    static Func<SBuff, Character, SElement[], SAction> AnyOrb(EElement colour) =>
        (buff, holder, orbs) =>
            orbs.Any(orb => orb.type == colour)
                ? SelfBuff(holder, buff.buffs![0], buff.Func(0))
                : None();

    /// The monster comes back in its next phase, for the last time out of the second.
    static SAction Rise(SBuff buff, Character holder, AtDeathDoor death)
    {
        if (holder is not CharacterEnemy monster)
            return None();
        var revival = PhaseRevive(holder, buff.Func(0) + buff.Func(1), true);
        return monster.Phase == 1
            ? Concatenate(revival, SelfBuff(holder, EBuff.Charging, 5), buff.Clear())
            : Concatenate(
                revival,
                buff.Gain(buff.Func(1)),
                ClearBuff(holder, EBuff.UltimateShield)
            );
    }

    /// Thorns answer a direct hit.
    static SAction Sting(SBuff buff, Character holder, Attacked hit)
    {
        if (!hit.IsDirect || hit.Target != holder)
            return None();
        int thorns = buff.Func(0);
        var type = EDamageType.Reflect;
        buff.OnRelic("ReflectiveShield", relic => thorns += holder.GetBuff(relic.buffs![1], 0));
        if (buff.OnRelic("IceThronRelicC"))
            type |= EDamageType.Pierce;
        if (hit.LostHealth < 1 && buff.OnRelic("IceThronRelicD"))
            thorns *= 2;
        return Attack(holder, thorns, type, hit.Attacker).SetEffect("Damaged_Reflect");
    }

    /// The card just used is out for this fight, unless another rule has already taken care of it.
    static SAction TearUsed(SBuff buff, Character holder, SSpellParams cast) =>
        cast.freeCooling
        || cast.info.SnackId != ESnack.None
        || holder.GetBuff(EBuff.ExtinctionPassiveA, -1) > 0
        || holder.GetBuff(EBuff.ExtinctionPassiveAPlus, -1) > 0
        || cast.self is not { Cooltime: >= 0 } card
            ? None()
            : Concatenate(
                SpellDestroy(holder, ESpellSelectType.SPECIFIC, 0, 1, card),
                buff.Lose(buff.Func(0))
            );
}
