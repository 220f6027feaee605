using static MorvellanLogic.RelicId;
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>
/// Executes the actions of a fight one after the other and runs the hooks that they trigger.
/// </summary>
public static partial class ActionManager
{
    /// <summary>Hooks can trigger hooks; the chain stops at this depth.</summary>
    const int MaxDepth = 100;

    static ICombatScreen Screen => ICombatScreen.Current;
    static CharacterPlayer ThePlayer => CharacterPlayer.Instance!;
    static SpellBookCharacter Book => SpellBookCharacter.Instance!;

    /// <summary>Whether the player is dead or has no target left.</summary>
    public static bool IsEnd =>
        CharacterPlayer.Instance is not { Health: > 0, Target.IsDestroyed: false };

    /// <summary>
    /// Calls the action for each character that holds the buff with at least actMinValue.
    /// </summary>
    public static void BuffCustomAction(
        IEnumerable<Character> list,
        EBuff target,
        Action<SBuff, Character> action,
        int actMinValue
    )
    {
        foreach (var character in list)
            if (
                !character.IsDestroyed
                && character.GetBuffGO(target) is { } buff
                && buff.Value >= actMinValue
            )
                action(buff.Info, character);
    }

    /// <summary>
    /// Executes each repeat of an action, followed by its children and the repeat's chained
    /// actions. The amounts of all repeats are computed before the first one runs.
    /// </summary>
    public static async ValueTask OnActionBundle(SAction action)
    {
        if (action.condition?.Invoke(action) == false)
            return;
        var fight = FightState.Current;
        if (fight.ActionDepth >= MaxDepth)
        {
            MorvellanCoreUtil.LogWarning(
                $"Too many hooks trigger each other, so {action.type} is skipped"
            );
            return;
        }
        fight.ActionDepth++;
        try
        {
            var amounts = action.type == EType.None ? null : action.GetAmounts(true, null);
            bool hasActor = action.from is { IsDestroyed: false };
            for (int i = 0; i < action.repeat; i++)
            {
                if (amounts != null)
                    await OnActionCore(action, amounts[i]);
                foreach (var child in action.children ?? [])
                    await OnActionBundle(child);
                if (amounts?[i].chainedActions is { } chained)
                    foreach (var follower in chained)
                        await OnActionBundle(follower);
                if (hasActor && !action.from!.IsPresent)
                    return;
                if (action.to is [_, ..] targets && !Array.Exists(targets, t => t.IsPresent))
                    return;
            }
        }
        finally
        {
            fight.ActionDepth--;
        }
    }

    /// <summary>Executes one repeat of an action, without its children.</summary>
    static async ValueTask OnActionCore(SAction action, SActionAmount amount)
    {
        (action, amount) = ResolveTargets(action, amount);
        if (action.to is [])
            return;
        bool hasActor = action.from is { IsDestroyed: false };
        if (action.effectId != "" && hasActor && action.to != null)
            await Screen.PlayEffect(
                action.effectId,
                action.from!,
                action.to,
                Extra(action, amount)
            );
        bool isAimed = hasActor && action.to != null;
        int value = amount.value;
        var options = action.options;
        switch (action.type)
        {
            case EType.Attack when isAimed:
                await Attack(action, amount);
                break;
            case EType.Shield when isAimed:
                await Shield(action, amount);
                break;
            case EType.Buff or EType.BuffSet when isAimed:
                await Buff(action, amount, action.type == EType.BuffSet);
                break;
            case EType.Heal when isAimed:
                await Heal(action, amount);
                break;
            case EType.HealMax when isAimed:
                await (value < 0 ? AttackMax(action, amount) : HealMax(action, amount));
                break;
            case EType.Summon when hasActor:
                await Summon(action);
                break;
            case EType.Phase when isAimed:
                foreach (var enemy in action.to!.OfType<CharacterEnemy>())
                    await ChangePhaseAndVisual(enemy, value, sampleActions: options[0] == 1);
                break;
            case EType.Steal when hasActor:
                await Steal(action.from!, value, (EElement)options[0], (EElementCont)options[1]);
                break;
            case EType.Return when hasActor:
                await Return(action.from!, value, (EElement)options[0], (EElementCont)options[1]);
                break;
            case EType.Draw:
                await Draw(value, options);
                break;
            case EType.AddDrawCapacity:
                if (value > 0 && Player.OnCustomRelic(CirculatingCore))
                    value = 0;
                Book.AddMaxLimit(value, (ETimeLimit)options[0]);
                break;
            case EType.ElementAdd:
                Book.AddElement(
                    (EElement)options[0],
                    value,
                    (EElementCont)options[1],
                    options[2] != 0
                );
                break;
            case EType.ElementDel:
                Book.DelElement(
                    (EElement)options[0],
                    value,
                    (EElementCont)options[1],
                    options[2] != 0
                );
                break;
            case EType.ElementReinforce:
                Book.ReinforceElement((EElement)options[0], value, EElementCont.All);
                break;
            case EType.ElementDrop:
                await Drop(value, (EElement)options[0], options[1] != 0);
                break;
            case >= EType.SpellNew and <= EType.SpellUse:
                await ChangeSpells(action, value);
                break;
            case EType.Gold when value != 0:
                PlayerJourney.Gold += value;
                break;
            case EType.RelicAddValue:
                Player.AddRelicValue(options[0], value);
                break;
            case EType.Custom:
                action.customAction?.Invoke(action);
                break;
            case EType.Redefine when action.redefineAction != null:
                await OnActionBundle(action.Redefined);
                break;
            case EType.Runaway:
                SnackManager.RunawayCombat();
                break;
            case EType.CreateRandomSnack:
                SnackManager.CreateRandomSnack();
                break;
        }
    }

    /// <summary>
    /// Removes absent targets and, for a random-target action, picks one of the rest.
    /// </summary>
    static (SAction, SActionAmount) ResolveTargets(SAction action, SActionAmount amount)
    {
        if (amount.pValue is { } hits)
        {
            if (hits.Exists(hit => !hit.Item1.IsPresent))
                hits = hits.FindAll(hit => hit.Item1.IsPresent);
            if (action.randomTarget && hits.Count > 1)
                hits = [PickTarget(hits, hit => hit.Item1)];
            return ReferenceEquals(hits, amount.pValue) && IsSame(hits, action.to)
                ? (action, amount)
                : (
                    action with
                    {
                        to = [.. hits.Select(hit => hit.Item1)],
                    },
                    amount with
                    {
                        pValue = hits,
                    }
                );
        }
        if (action.to is not { } targets)
            return (action, amount);
        if (!Array.TrueForAll(targets, target => target.IsPresent))
            targets = Array.FindAll(targets, target => target.IsPresent);
        if (action.randomTarget && targets.Length > 1)
            targets = [PickTarget(targets, target => target)];
        return (targets == action.to ? action : action with { to = targets }, amount);
    }

    static bool IsSame(List<(Character, int)> hits, Character[]? targets)
    {
        if (targets?.Length != hits.Count)
            return false;
        for (int i = 0; i < targets.Length; i++)
            if (targets[i] != hits[i].Item1)
                return false;
        return true;
    }

    static T PickTarget<T>(IReadOnlyList<T> targets, Func<T, Character> character) =>
        Player.HasRelic(EngineeringSight)
            ? targets.MinBy(target => character(target).Health)!
            : Player.RandomSample(targets, 1, "랜덤타겟").First();

    static SEffectExtra Extra(SAction action, SActionAmount amount) =>
        action.type switch
        {
            EType.Buff => new((EBuff)action.options[0], amount.value),
            EType.BuffSet => new((EBuff)action.options[0]),
            EType.Attack => new(scale: MathF.Log10(Math.Max(10, amount.value))),
            _ => new(),
        };

    static async ValueTask ChangePhaseAndVisual(CharacterEnemy enemy, int phase, bool sampleActions)
    {
        await Screen.UpdatePhaseVisualSmooth(enemy, phase);
        enemy.UpdatePhase(phase);
        if (sampleActions)
            enemy.SamplingActions();
    }
}
