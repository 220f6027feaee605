using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

public sealed partial record SAction
{
    const int Everything = 9999;

    /// <summary>
    /// A choice's count packs its minimum into these low bits and its maximum above them.
    /// </summary>
    internal const int CountBits = 16;

    static Character[] ThePlayer => CharacterPlayer.Instance is { } player ? [player] : [];

    /// <summary>
    /// Adds a condition. An existing condition is kept and tested after the new one.
    /// </summary>
    public SAction SetCondition(Predicate<SAction> predicate) =>
        condition == null
            ? this with
            {
                condition = predicate,
            }
            : Concatenate(this) with
            {
                condition = predicate,
            };

    public SAction SetCaster(IActionCaster? cause) =>
        this with
        {
            caster = cause,
            children =
                children == null
                    ? null
                    : Array.ConvertAll(children, child => child.SetCaster(cause)),
        };

    public SAction SetRandomTarget() =>
        this with
        {
            randomTarget = true,
            children =
                children == null
                    ? null
                    : Array.ConvertAll(children, child => child.SetRandomTarget()),
        };

    public SAction SetRepeatCount(int count) => this with { repeat = count };

    public SAction SetEffect(string id) => this with { effectId = id };

    public static SAction None() => none;

    /// <summary>Runs the actions in order.</summary>
    public static SAction Concatenate(params SAction[] actions) =>
        new(EType.None) { children = actions };

    public static SAction InOrder(ReadOnlySpan<SAction> actions) =>
        actions.IsEmpty ? none : Concatenate(actions.ToArray());

    public IEnumerator<SAction> GetEnumerator() => (children ?? []).AsEnumerable().GetEnumerator();

    public static SAction Custom(Action<SAction> action) =>
        new(EType.Custom)
        {
            from = CharacterPlayer.Instance,
            to = ThePlayer,
            customAction = action,
        };

    /// <summary>Defers building an action until its turn to execute.</summary>
    public static SAction Redefine(Func<SAction, SAction> func) =>
        new(EType.Redefine)
        {
            from = CharacterPlayer.Instance,
            to = ThePlayer,
            redefineAction = func,
        };

    /// <summary>
    /// Picks a random opponent when the action executes. Does nothing if there is none.
    /// </summary>
    public static SAction OnRandomTarget(Character? v, Func<Character, SAction> action) =>
        Redefine(_ => v?.RandomTarget is { } target ? action(target).SetRandomTarget() : None())
            .SetRandomTarget();

    public static SAction Attack(
        Character? v,
        int damage,
        EDamageType type,
        params Character[] to
    ) =>
        new(EType.Attack)
        {
            value = damage,
            options = [(int)type],
            from = v,
            to = to,
            effectId = v?.damageEffectName ?? "",
        };

    public static SAction Kill(Character? v, params Character[] to) =>
        Attack(v, 99999, EDamageType.Kill, to);

    public static SAction Shield(
        Character? v,
        int shield,
        EShieldType type,
        params Character[] to
    ) =>
        new(EType.Shield)
        {
            value = shield,
            options = [(int)type],
            from = v,
            to = to,
        };

    public static SAction SelfShield(Character? v, int shield, EShieldType type) =>
        Shield(v, shield, type, Only(v));

    public static SAction Heal(Character? v, int heal, params Character[] to) =>
        new(EType.Heal)
        {
            value = heal,
            from = v,
            to = to,
            effectId = "Heal",
        };

    public static SAction SelfHeal(Character? v, int heal) => Heal(v, heal, Only(v));

    public static SAction HealMax(Character? v, int heal, params Character[] to) =>
        Heal(v, heal, to) with
        {
            type = EType.HealMax,
        };

    /// <summary>
    /// Adds stacks to a buff. EBuff.Shield is not a real buff and grants shield instead.
    /// </summary>
    public static SAction Buff(Character? v, EBuff buff, int value, params Character[] to) =>
        buff == EBuff.Shield
            ? Shield(v, value, EShieldType.Plain, to)
            : new(EType.Buff)
            {
                value = value,
                options = [(int)buff],
                from = v,
                to = to,
                effectId = value >= 0 ? "Buffed" : "",
            };

    public static SAction SelfBuff(Character? v, EBuff buff, int value) =>
        Buff(v, buff, value, Only(v));

    public static SAction SetBuff(Character? v, EBuff buff, int value, params Character[] to) =>
        new(EType.BuffSet)
        {
            value = value,
            options = [(int)buff],
            from = v,
            to = to,
            effectId = value < Held(v, buff) ? "" : "Buffed",
        };

    public static SAction ClearBuff(Character? v, EBuff buff) =>
        SelfBuff(v, buff, -Everything).SetCondition(action => action.value < 0);

    public static SAction ClearBuffs(Character? v, params EBuff[] buffs) =>
        Concatenate(Array.ConvertAll(buffs, buff => ClearBuff(v, buff)));

    /// <summary>Cancels two opposing buffs against each other, stack for stack.</summary>
    public static SAction CounterBuff(Character? v, EBuff buff, EBuff counter)
    {
        int Smaller() => Math.Min(Held(v, buff), Held(v, counter));
        int both = Smaller();
        return Concatenate(SelfBuff(v, buff, -both), SelfBuff(v, counter, -both))
            .SetCondition(_ => Smaller() > 0);
    }

    /// <summary>
    /// Adds to a buff and runs the action once for every full step, keeping the remainder. A buff
    /// that is not held counts from -1.
    /// </summary>
    public static SAction SelfBuffAndIterate(
        Character? v,
        EBuff buff,
        int value,
        int step,
        SAction action
    )
    {
        int times = step == 0 ? 0 : (Held(v, buff) + value) / step;
        return Concatenate(SelfBuff(v, buff, value - step * times), Repeated(action, times))
            .SetCondition(_ => times > 0 || value > 0);
    }

    public static SAction BuffIterate(Character? v, EBuff buff, int step, SAction action) =>
        SelfBuffAndIterate(v, buff, 0, step, action);

    public static SAction Phase(Character? v, int phase, bool sampleNewActions) =>
        new(EType.Phase)
        {
            value = phase,
            options = [Flag(sampleNewActions)],
            from = v,
            to = Only(v),
        };

    /// <summary>Revives a monster into another phase, optionally at full health.</summary>
    public static SAction PhaseRevive(Character? v, int phase, bool fullHP)
    {
        List<SAction> steps = [Phase(v, phase, true)];
        if (v is CharacterEnemy { monster.Monster: not null } enemy)
            steps.Add(Redefine(_ => RevivalHealthBonus(enemy)));
        if (fullHP && v != null)
            steps.Add(Custom(_ => v.Health = 99999));
        return Concatenate([.. steps]);
    }

    /// <summary>
    /// Reapplies a revived monster's bonus to maximum health, which the new phase has reset.
    /// </summary>
    static SAction RevivalHealthBonus(CharacterEnemy enemy)
    {
        int healthMax = enemy.monster!.HealthMax;
        int percent = enemy.Type switch
        {
            EEnemyType.Normal when enemy.GetBuff(EBuff.GiantDemon, -1) >= 0 => 100,
            EEnemyType.Elite or EEnemyType.Boss => Player.SumOptions(EOption.BigBoss_Lv1, 10, 50),
            _ => 0,
        };
        int gain = (int)MathF.Floor(percent / 100f * healthMax);
        return gain > 0 ? HealMax(enemy, gain, enemy) : None();
    }

    public static SAction Summon(Character v, int monster, params int[] options) =>
        new(EType.Summon)
        {
            value = monster,
            options = options,
            from = v,
        };

    static SAction OnPlayer(EType type, Character? v, int value, params int[] options) =>
        new(type)
        {
            value = value,
            options = options,
            from = v,
            to = ThePlayer,
        };

    public static SAction Steal(Character? v, EElement element, int count, EElementCont from) =>
        OnPlayer(EType.Steal, v, count, (int)element, (int)from).SetEffect("Steal");

    public static SAction Return(Character? v, EElement element, int count, EElementCont to) =>
        OnPlayer(EType.Return, v, count, (int)element, (int)to);

    public static SAction ElementAdd(
        Character? v,
        EElement element,
        int count,
        bool reinforced,
        EElementCont cont
    ) =>
        OnPlayer(EType.ElementAdd, v, count, (int)element, (int)cont, Flag(reinforced))
            .SetCondition(_ => !reinforced || !IsCathodeCoreActive());

    public static SAction ElementDel(
        Character? v,
        EElement element,
        int count,
        bool reinforced,
        EElementCont cont
    ) => OnPlayer(EType.ElementDel, v, count, (int)element, (int)cont, Flag(reinforced));

    public static SAction ElementReinforce(Character? v, EElement element, int count) =>
        new(EType.ElementReinforce)
        {
            value = count,
            options = [(int)element],
            from = v,
            condition = _ => !IsCathodeCoreActive(),
        };

    public static SAction Draw(Character? v, int count, ETimeLimit time, EElement element) =>
        OnPlayer(EType.Draw, v, count, (int)time, (int)element);

    public static SAction AddDrawCapacity(Character? v, int count, ETimeLimit time) =>
        OnPlayer(EType.AddDrawCapacity, v, count, (int)time);

    public static SAction Drop(Character? v, EElement element, int count, bool byEnemy) =>
        OnPlayer(EType.ElementDrop, v, count, (int)element, Flag(byEnemy));

    public static SAction DropAll(Character? v, bool byEnemy) =>
        Drop(v, EElement.None, Everything, byEnemy);

    public static SAction Gold(Character? v, int gold) => OnPlayer(EType.Gold, v, gold);

    public static SAction AddRelic(Character? v, string relic, int value) =>
        OnPlayer(EType.RelicAddValue, v, value, RelicDef.RequireKey(relic));

    public static SAction SetRelic(Character? v, string relic, int value) =>
        AddRelic(v, relic, value - Player.GetRelicValue(relic))
            .SetCondition(action => action.value != 0);

    /// <summary>Works like SelfBuffAndIterate on a relic's counter.</summary>
    public static SAction AddIterateRelic(
        Character? v,
        string relic,
        int value,
        int step,
        SAction action
    )
    {
        int counted = Player.GetRelicValue(relic) + value;
        int times = counted < 1 || step == 0 ? 0 : counted / step;
        return Concatenate(AddRelic(v, relic, value - step * times), Repeated(action, times))
            .SetCondition(_ => value > 0);
    }

    public static SAction Runaway(Character? v) => OnPlayer(EType.Runaway, v, 0);

    public static SAction CreateRandomSnack(Character? v) =>
        OnPlayer(EType.CreateRandomSnack, v, 0);

    /// <summary>Packs a minimum and a maximum into the count of a choice.</summary>
    public static int FromTo(int least, int most) => least | most << CountBits;

    /// <summary>A choice among spells that are not in the book, by name.</summary>
    public static SAction SelectNonOwned(
        EType kind,
        Character? v,
        ESpellSelectType selectType,
        ESpellSelectFilter filter,
        int count,
        int value,
        params string[] spells
    ) => Select(kind, v, selectType, filter, count, value, spells);

    /// <summary>A choice among the cards of the book.</summary>
    public static SAction SelectOwned(
        EType kind,
        Character? v,
        ESpellSelectType selectType,
        ESpellSelectFilter filter,
        int count,
        int value,
        params SpellCore[] spells
    ) => Select(kind, v, selectType, filter, count, value, spells);

    static SAction Select(
        EType kind,
        Character? v,
        ESpellSelectType selectType,
        ESpellSelectFilter filter,
        int count,
        int value,
        IReadOnlyList<object> spells
    ) =>
        new(kind)
        {
            value = value,
            options = [count, (int)selectType, (int)filter],
            extras = spells,
            from = v,
            to = Only(v),
        };

    public static SAction SpellNew(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params string[] spells
    ) => SelectNonOwned(EType.SpellNew, v, type, filter, count, 1, spells);

    public static SAction Cooling(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int value,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellCooling, v, type, filter, count, value, spells);

    public static SAction Heating(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int value,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellHeating, v, type, filter, count, value, spells);

    public static SAction SpellReinforce(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellReinforce, v, type, filter, count, 1, spells);

    public static SAction SpellDeny(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) =>
        SelectOwned(
            EType.SpellDeny,
            v,
            type,
            filter,
            count,
            1,
            type == ESpellSelectType.SELECT
                ? spells
                : Array.FindAll(spells, card => !card.Info.trait.HasFlag(ESpellTrait.Unblindable))
        );

    public static SAction SpellAllow(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellAllow, v, type, filter, count, 1, spells);

    public static SAction SpellRevive(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellRevive, v, type, filter, count, 1, spells);

    public static SAction SpellDestroy(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellDestroy, v, type, filter, count, 1, spells);

    public static SAction SpellUse(
        Character? v,
        ESpellSelectType type,
        ESpellSelectFilter filter,
        int count,
        params SpellCore[] spells
    ) => SelectOwned(EType.SpellUse, v, type, filter, count, 1, spells);

    static Character[] Only(Character? v) => v == null ? [] : [v];

    static int Held(Character? v, EBuff buff) => v?.GetBuff(buff, -1) ?? -1;

    static int Flag(bool value) => value ? 1 : 0;

    static SAction Repeated(SAction action, int times) =>
        action.SetRepeatCount(times).SetCondition(repeated => repeated.repeat > 0);

    static bool IsCathodeCoreActive() => Player.OnCustomRelic(CathodeCore, showEffect: true);
}
