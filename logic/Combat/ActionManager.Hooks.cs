using Held = System.Collections.Generic.List<(
    MorvellanLogic.Character Holder,
    MorvellanLogic.EBuff Kind
)>;

namespace MorvellanLogic;

/// <summary>Runs the hooks of spells, relics, runes and buffs in their fixed order.</summary>
public static partial class ActionManager
{
    /// <summary>
    /// Runs an event's hooks: spells first, then relics, then the buffs of every living character.
    /// </summary>
    static async ValueTask Raise(ICombatEvent combatEvent)
    {
        await SpellForeach(combatEvent);
        await RelicForeach(combatEvent);
        await BuffForeach(HeldBuffs(Combat.Alives), combatEvent);
    }

    /// <summary>
    /// A snapshot of the characters' buffs, so that a buff gained during an event does not react to
    /// that event.
    /// </summary>
    static Held HeldBuffs(Character[] characters)
    {
        var held = new Held();
        foreach (var character in characters)
        foreach (var buff in character.HeldBuffs)
            held.Add((character, buff.Type));
        return held;
    }

    static async ValueTask BuffForeach(Held buffs, ICombatEvent combatEvent)
    {
        foreach (var (holder, kind) in buffs)
            if (
                !holder.IsDestroyed
                && holder.GetBuffGO(kind) is { Value: >= 0, Info.actionUnit: { } unit } buff
            )
                await RunHook(combatEvent, unit, buff.Info, holder, buff);
    }

    static async ValueTask RelicForeach(ICombatEvent combatEvent)
    {
        if (CharacterPlayer.Instance is not { IsPresent: true } player)
            return;
        foreach (var relic in Relic.Held())
            if (!relic.isDisabled && relic.Info.actionUnit is { } unit)
                await RunHook(combatEvent, unit, relic.Info, player, relic);
    }

    static async ValueTask SpellForeach(ICombatEvent combatEvent)
    {
        if (!CharacterPlayer.IsAlive)
            return;
        foreach (var card in Book.Spells)
            if (card.Info.actionUnit is { } unit)
                await RunHook(combatEvent, unit, new(card.Info, null, card), ThePlayer, card);
    }

    /// <summary>Runs the equipped runes' hooks for a cast.</summary>
    static async ValueTask RuneForeach(SSpellParams cast)
    {
        if (!CharacterPlayer.IsAlive)
            return;
        foreach (var (rune, rank) in RuneManager.Equipped())
            if (rune.onSpellAction is { } hook)
                await RunHook(() => hook(rune, ThePlayer, rank, cast), ThePlayer, rune);
    }

    static ValueTask RunHook<T>(
        ICombatEvent combatEvent,
        ActionPassiveUnit<T> unit,
        T row,
        Character holder,
        IActionCaster caster
    )
    {
        try
        {
            return ExecuteIfAny(combatEvent.CallHook(unit, row, holder), holder, caster);
        }
        catch (Exception error)
        {
            LogFailure(caster, error);
            return default;
        }
    }

    static ValueTask RunHook(Func<SAction> hook, Character holder, object caster)
    {
        try
        {
            return ExecuteIfAny(hook(), holder, caster);
        }
        catch (Exception error)
        {
            LogFailure(caster, error);
            return default;
        }
    }

    static ValueTask ExecuteIfAny(SAction? action, Character holder, object caster) =>
        action == null || action.IsNone() ? default : ExecuteGuarded(action, holder, caster);

    /// <summary>
    /// Executes a hook's action with the hook's owner as its caster; a relic or a buff flashes
    /// first. An exception is logged and the fight goes on.
    /// </summary>
    static async ValueTask ExecuteGuarded(SAction action, Character holder, object caster)
    {
        try
        {
            if (caster is IActionCaster cause)
                action = action.SetCaster(cause);
            if (!action.IsValid())
                return;
            if (caster is Relic or MorvellanLogic.Buff)
                await Screen.PlayEffect("Activated", holder, [(IActionCaster)caster], new());
            await OnActionBundle(action);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            LogFailure(caster, error);
        }
    }

    /// <summary>
    /// Executes a character's own action. An exception is logged and the fight goes on.
    /// </summary>
    public static ValueTask Act(Character actor, SAction action) =>
        ExecuteIfAny(action, actor, actor);

    static void LogFailure(object caster, Exception error)
    {
        string name = caster switch
        {
            SpellCore card => card.Id,
            Relic relic => relic.id,
            MorvellanLogic.Buff buff => $"{buff.Type}",
            SRune rune => rune.name,
            CharacterEnemy monster => monster.characterId,
            _ => $"{caster}",
        };
        MorvellanCoreUtil.LogError($"{name} failed in a fight and was passed over: {error}");
    }

    /// <summary>
    /// Runs the timed hooks in the window: runes, then relics, then the holders' buffs. Within each
    /// group lower keys run first. A buff that a rune or a relic gives in this window does not run
    /// in it.
    /// </summary>
    public static async ValueTask TimeForeach(Character[] holders, TimeWindow window)
    {
        var buffs = HeldBuffs(holders);
        await RuneTimeForeach(window);
        await RelicTimeForeach(window);
        await BuffTimeForeach(buffs, window);
    }

    public static ValueTask BuffTimeForeach(Character[] holders, TimeWindow window) =>
        BuffTimeForeach(HeldBuffs(holders), window);

    static ValueTask BuffTimeForeach(Held buffs, TimeWindow window)
    {
        var due = new DueHooks(window);
        foreach (var (holder, kind) in buffs)
            if (holder.GetBuffGO(kind) is { Value: >= 0, Info.actionUnit: { } unit })
                due.Add(
                    unit.onTimeActions,
                    hook =>
                        holder.IsDestroyed || holder.GetBuffGO(kind) is not { } buff
                            ? default
                            : RunHook(() => hook(buff.Info, holder), holder, buff)
                );
        return due.Run();
    }

    static ValueTask RelicTimeForeach(TimeWindow window)
    {
        var due = new DueHooks(window);
        if (CharacterPlayer.IsAlive)
            foreach (var relic in Relic.Held())
                if (!relic.isDisabled)
                    due.Add(
                        relic.Info.actionUnit?.onTimeActions,
                        hook => RunHook(() => hook(relic.Info, ThePlayer), ThePlayer, relic)
                    );
        return due.Run();
    }

    static ValueTask RuneTimeForeach(TimeWindow window)
    {
        var due = new DueHooks(window);
        if (CharacterPlayer.IsAlive)
            foreach (var (rune, rank) in RuneManager.Equipped())
                due.Add(
                    rune.onTimeActions,
                    hook => RunHook(() => hook(rune, ThePlayer, rank), ThePlayer, rune)
                );
        return due.Run();
    }

    public static ValueTask SepllTimeForeach(TimeWindow window)
    {
        var due = new DueHooks(window);
        if (CharacterPlayer.IsAlive)
            foreach (var card in Book.Spells)
                due.Add(
                    card.Info.actionUnit?.onTimeActions,
                    hook =>
                        RunHook(() => hook(new(card.Info, null, card), ThePlayer), ThePlayer, card)
                );
        return due.Run();
    }

    /// <summary>
    /// Collects the timed hooks of a window. All are collected before the first one runs.
    /// </summary>
    struct DueHooks(TimeWindow window)
    {
        List<(float Key, Func<ValueTask> Run)>? hooks;

        public void Add<T>(IReadOnlyDictionary<float, T>? timed, Func<T, ValueTask> run)
        {
            if (timed == null)
                return;
            foreach (var (key, hook) in timed)
                if (window.Contains(key))
                    (hooks ??= []).Add((key, () => run(hook)));
        }

        public readonly ValueTask Run() => hooks == null ? default : RunAll(hooks);

        static async ValueTask RunAll(List<(float Key, Func<ValueTask> Run)> hooks)
        {
            foreach (var (_, run) in hooks.OrderBy(hook => hook.Key))
                await run();
        }
    }
}
