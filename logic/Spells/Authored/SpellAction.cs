/*
 * Turns one authored effect into an SAction that the game can run. ToSAction tests the condition,
 * resolves the targets, evaluates the amount and builds the action by Type, then adds repeat
 * count, random targeting and caster. The numbers are fixed while the action is being built, not
 * when it runs. An effect whose condition fails comes back as SAction.None, which SpellData
 * filters out.
 */
namespace MorvellanLogic;

/// <summary>
/// One effect of an authored spell. Amounts and conditions are SpellEquation expressions.
/// </summary>
public sealed class SpellAction
{
    public enum EType
    {
        Attack,
        Shield,
        Buff,
        Heal,
        HealMax,
        AddElement,
        AddSpellValue,
        SetSpellValue,
        Draw,
        RemoveElement,
    }

    /// <summary>
    /// The colours that an option can name, in order of precedence. The default is red.
    /// </summary>
    static readonly EElement[] colours =
    [
        EElement.Grey,
        EElement.Rainbow,
        EElement.Purple,
        EElement.Yellow,
        EElement.Blue,
    ];

    public EType Type;
    public ETarget Target;
    public EBuff Buff;
    public string? Amount;
    public string? Repeat;
    public string? Condition;
    public string? EffectName;
    /// <summary>
    /// The meaning depends on Type: damage flags for Attack, Direct for Shield, colour and pile for
    /// the element types, and a counter name in first place for the spell value types. Matching is
    /// exact and case-sensitive.
    /// </summary>
    public string[]? ExtraOptions;

    public SAction ToSAction(IActionCaster? caster, IReadOnlyList<(string, int)> parameter)
    {
        if (
            !string.IsNullOrEmpty(Condition)
            && !new SpellEquation { Equation = Condition }.GetResult(parameter)
        )
            return SAction.None();
        var player = CharacterPlayer.Instance;
        // A null result marks a target kind that is not supported here, while an empty array means
        // that the kind is valid but nobody is there.
        Character[]? to = Target switch
        {
            ETarget.PLAYER => player == null ? [] : [player],
            ETarget.ENEMY => player?.Target is { } target ? [target] : [],
            ETarget.ENEMYCAMP or ETarget.ENEMYRANDOM => player?.AllTargets ?? [],
            _ => null,
        };
        if (to == null)
            MorvellanCoreUtil.LogError("Invalid Target Type!!");
        // && binds tighter than ||, so an empty array cancels only the camp and random kinds. With
        // PLAYER or ENEMY the action is still built, with no targets.
        if (to == null || to.Length == 0 && Target is ETarget.ENEMYCAMP or ETarget.ENEMYRANDOM)
            return SAction.None();
        var action = ToSAction(player, to, Evaluate(Amount), caster);
        // An unset Repeat means once, but an expression that evaluates to 0 is passed on as 0.
        if (Type != EType.Draw && !action.IsNone())
            action = action.SetRepeatCount(string.IsNullOrEmpty(Repeat) ? 1 : Evaluate(Repeat));
        if (Target == ETarget.ENEMYRANDOM)
            action = action.SetRandomTarget();
        return action.SetCaster(caster);

        int Evaluate(string? equation) =>
            new SpellEquation
            {
                From = player,
                To = to,
                Equation = equation,
            }.GetValue(parameter);
    }

    /// <summary>
    /// Draw, the element types and the counter types ignore the target array. For counters the
    /// amount is already known here, but the card changes only when the custom action runs.
    /// </summary>
    SAction ToSAction(Character? player, Character[] to, int amount, IActionCaster? caster) =>
        Type switch
        {
            EType.Attack => SAction.Attack(player, amount, DamageType, to),
            EType.Shield => SAction.Shield(
                player,
                amount,
                Has("Direct") ? EShieldType.Direct : EShieldType.Plain,
                to
            ),
            EType.Buff => SAction.Buff(player, Buff, amount, to),
            EType.Heal => SAction.Heal(player, amount, to),
            EType.HealMax => SAction.HealMax(player, amount, to),
            EType.AddElement => SAction.ElementAdd(player, Colour, amount, IsRainbow, Pile),
            EType.RemoveElement => SAction.ElementDel(player, Colour, amount, IsRainbow, Pile),
            EType.AddSpellValue => ChangeCounter(
                caster,
                (card, name) => card.AddValue(name, amount)
            ),
            EType.SetSpellValue => ChangeCounter(
                caster,
                (card, name) => card.SetValue(name, amount)
            ),
            EType.Draw => SAction.Draw(player, amount, ETimeLimit.NOW, EElement.None),
            _ => SAction.None(),
        };

    /// <summary>Changes the card's counter whose name is the first option.</summary>
    SAction ChangeCounter(IActionCaster? caster, Action<SpellCore, string> change) =>
        caster is SpellCore card && ExtraOptions is [var name, ..]
            ? SAction.Custom(_ => change(card, name))
            : SAction.None();

    bool Has(string option) => ExtraOptions?.Contains(option) == true;

    /// <summary>
    /// Absolute wins over the other two, which combine as flags: Pierce with Direct sets both, and
    /// no option gives 0.
    /// </summary>
    EDamageType DamageType =>
        Has("Absolute")
            ? EDamageType.Absolute
            : (Has("Pierce") ? EDamageType.Pierce : 0) | (Has("Direct") ? EDamageType.Direct : 0);

    /// <summary>
    /// The order of the array decides, not that of the options: Blue and Grey together give Grey.
    /// </summary>
    EElement Colour => Array.Find(colours, colour => Has($"{colour}"));

    bool IsRainbow => Colour == EElement.Rainbow;

    EElementCont Pile =>
        Has("Drawed") ? EElementCont.Drawed
        : Has("Unused") ? EElementCont.Unused
        : EElementCont.Used;
}
