using static MorvellanLogic.EBuff;

namespace Morvellan.Drivers;

/// <summary>Estimates what a cast is worth right now, in points of the player's health.</summary>
sealed class CastAppraiser
{
    public const float Victory = 100;
    const float PerDamage = .7f;

    /// <summary>
    /// After this round only damage to the leaders counts, which breaks a stalemate.
    /// </summary>
    const int LastPatientRound = 25;

    readonly Combat fight;

    /// <summary>The damage that each monster announces.</summary>
    readonly Dictionary<Character, int> threats;
    readonly int unblocked;

    /// <summary>Scales lasting effects down as the fight nears its end.</summary>
    readonly float future;

    public CastAppraiser(Combat fight)
    {
        this.fight = fight;
        threats = fight.EnemyCamp.Characters.ToDictionary(
            monster => monster,
            monster =>
                ((CharacterEnemy)monster)
                    .Intentions()
                    .Where(plan => !plan.ComesTooLate)
                    .Sum(plan => plan.Value * plan.Repeat)
        );
        unblocked = Math.Max(0, threats.Values.Sum() - fight.ThePlayer.Shield);
        future = Math.Clamp(threats.Keys.Sum(monster => monster.Health) / 60f, .1f, 2);
    }

    bool IsImpatient => fight.Data.roundCounter > LastPatientRound;

    public float Worth(SpellCore card, Character target)
    {
        var cast = new SSpellParams(card.Info, fight.ThePlayer, card)
        {
            to = card.TargetType switch
            {
                ETarget.PLAYER => [fight.ThePlayer],
                ETarget.ENEMYCAMP => fight.EnemyCamp.Characters,
                _ => [target],
            },
        };
        return card.Info.targetConditionFunc?.Invoke(cast, target) == false
            ? 0
            : Worth(card.Info.actionFunc!(cast).SetCaster(card));
    }

    float Worth(SAction action) =>
        action.condition?.Invoke(action) == false
            ? 0
            : OwnWorth(action) + (action.children ?? []).Sum(Worth);

    float OwnWorth(SAction action) =>
        action.type switch
        {
            SAction.EType.None => 0,
            SAction.EType.Shield or SAction.EType.Heal or SAction.EType.Buff when IsImpatient => 0,
            SAction.EType.Redefine => Worth(
                action.redefineAction!(action).SetCaster(action.caster)
            ),
            SAction.EType.Attack => OverTargets(
                action,
                (target, damage) => Hit(target, damage, action)
            ),
            SAction.EType.Shield => OverTargets(action, Block),
            SAction.EType.Heal => OverTargets(
                action,
                (target, healed) => Side(target) * Math.Min(healed, target.LostHealth)
            ),
            SAction.EType.Buff => OverTargets(
                action,
                (target, stacks) => Side(target) * Give(target, (EBuff)action.options[0], stacks)
            ),
            SAction.EType.Draw => 5 * action.value,
            SAction.EType.Runaway => -100,
            SAction.EType.SpellHeating or SAction.EType.SpellDeny or SAction.EType.SpellDestroy =>
                -.5f,
            SAction.EType.ElementDel or SAction.EType.ElementDrop or SAction.EType.BuffSet => 0,
            _ => 3,
        };

    /// <summary>
    /// Adds up the repeats of the action for each target, and the worth of these sums.
    /// </summary>
    static float OverTargets(SAction action, Func<Character, int, float> worth) =>
        action
            .GetAmounts(false, null)
            .SelectMany(amount => amount.pValue ?? [])
            .GroupBy(hit => hit.Item1, hit => hit.Item2)
            .Sum(hits => worth(hits.Key, hits.Sum()));

    static int Side(Character target) => target.IsPlayer ? 1 : -1;

    float Hit(Character target, int damage, SAction attack)
    {
        if (target.IsPlayer)
            return damage >= target.Health ? -1000 : -damage;
        bool isMinion = target is CharacterEnemy { Summoner: not null };
        if (IsImpatient)
            return isMinion ? 0 : Victory + damage;
        int life =
            target.Health
            + (((EDamageType)attack.options[0]).HasFlag(EDamageType.Pierce) ? 0 : target.Shield);
        // Damage to a minion brings the end of the fight no nearer.
        float perDamage = isMinion ? PerDamage / 4 : PerDamage;
        if (damage >= life)
            return perDamage * life
                + 2
                + threats.GetValueOrDefault(target)
                + (threats.Count == 1 ? Victory : 0);
        // The share of its life makes the fighter finish one monster before it turns to the next.
        float reflected = target.GetBuff(Reflect, 0) * attack.repeat;
        return Math.Max(
            .1f,
            perDamage * damage
                + (2f + threats.GetValueOrDefault(target) / 2f) * damage / life
                - reflected / 2
        );
    }

    float Block(Character target, int shield)
    {
        float urgency = unblocked * 2 >= target.Health ? 3 : 1.3f;
        return target.IsPlayer ? urgency * Math.Min(shield, unblocked) + .01f : -PerDamage * shield;
    }

    /// <summary>What the stacks are worth to the one who bears them.</summary>
    float Give(Character bearer, EBuff buff, int stacks)
    {
        // The total effect of a buff that acts every turn and loses one stack each time.
        float fading =
            stacks * (1 + future * Math.Min(3, (stacks + 2 * bearer.GetBuff(buff, 0)) / 3f));
        return buff switch
        {
            MagicPower => 6 * stacks * future,
            MagicResist or Reflect => 3 * stacks * future,
            Illumination => 1.2f * stacks,
            Inattentive => -.8f * stacks,
            Armor or LightSource or Regeneration => .6f * fading,
            Poisoned => -PerDamage * fading,
            Wounded => -2 * stacks * future,
            Vulnerable => -6 * stacks,
            Piercing => .5f * stacks,
            Retain => 2 * stacks,
            Stun => -15 * stacks,
            AbsoluteBarrier => 15 * stacks,
            _ => (BuffManager.GetInfo(buff).isDebuff ? -4 : 15 * future) * (stacks < 0 ? -1 : 1),
        };
    }
}
