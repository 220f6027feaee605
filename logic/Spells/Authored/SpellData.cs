/*
 * Holds a spell as authored in JSON and converts it into the SSpellInfo that the game plays with.
 * Check has to pass first, because the conversion relies on a name and, for a base spell, on a
 * cost. A reinforced form is merged with its base before its delegates are bound. At cast time
 * those delegates collect the card's variables, evaluate Amounts with SpellEquation and let each
 * SpellAction build its part. Passive hooks do the same with the numbers of the event that set
 * them off.
 */
namespace MorvellanLogic;

/// <summary>An authored spell: one that is defined in JSON instead of in the catalogue.</summary>
public sealed record SpellData
{
    /// <summary>
    /// Card types are offset by this base so that they equal the SpellType names of SpellEquation:
    /// a card whose type has the number 1 gives 100001, which is SpellTypeBlue.
    /// </summary>
    const int SpellTypeBase = (int)SpellEquation.EValueType.SpellTypeRed;

    public int Key { get; init; }
    public string? Name { get; init; }

    /// <summary>The name of the base spell, if this is a reinforced form.</summary>
    public string? Reference { get; init; }

    /// <summary>The name of the reinforced form.</summary>
    public string? Reinforce { get; init; }
    public string? ImagePath { get; init; }
    public EDropType DropType { get; init; }
    public bool InStartingPool { get; init; }
    /// <summary>
    /// The conversion keeps the range valid: a negative minimum becomes 0, and a maximum below the
    /// minimum is raised to it. A MinCount of 5 with the default maximum of 3 gives 5 to 5.
    /// </summary>
    public int MinCount { get; init; } = 1;
    public int MaxCount { get; init; } = 3;
    public ESpellTrait[]? Traits { get; init; }
    public ESpellType SpellType { get; init; }
    public Dictionary<ESpellTag, int>? Tags { get; init; }
    public string? Cost { get; init; }
    /// <summary>
    /// In a reinforced form a negative value stands for the cool time of the base.
    /// </summary>
    public int CoolTime { get; init; } = SSpellInfo.Once;

    /// <summary>The spell's named values, each a SpellEquation expression.</summary>
    public Dictionary<string, string>? Amounts { get; init; }
    public SpellAction[]? Actions { get; init; }
    public Dictionary<SpellPassive.EType, SpellPassive>? Passives { get; init; }
    public Dictionary<string, string>? Effects { get; init; }

    /// <summary>
    /// Throws an InvalidDataException that names the first fault, if there is one.
    /// </summary>
    public void Check()
    {
        // The order matters, as the first match wins. A Key left out of the JSON is 0 and fails
        // the range test. The test for a taken key means that a spell has to be checked before its
        // own key is registered. A reinforced form passes without Cost or Actions, because the
        // base can supply them.
        string? fault =
            string.IsNullOrEmpty(Name) ? "it has no Name"
            : Key < 1 || Key == SpellDef.KEY_UNKNOWN ? $"its Key cannot be {Key}"
            : SpellDef.Contains(Key) ? $"its Key {Key} belongs to {SpellDef.GetKey(Key)}"
            : Reference != null ? null
            : Cost == null ? "it has no Cost"
            : Actions == null ? "it has no Actions"
            : null;
        if (fault != null)
            throw new InvalidDataException(fault);
    }

    /// <summary>
    /// For a base spell only. The traits are combined as flags, starting from Buff for a passive
    /// spell, so Traits can add to that flag but not remove it.
    /// </summary>
    public SSpellInfo ToSpellInfo() =>
        Complete(
            new(Name!, SpellType, Cost!, CoolTime)
            {
                reinforcedName = Reinforce ?? SSpellInfo.NoName,
                dropType = DropType,
                min = Math.Max(0, MinCount),
                max = Math.Max(MinCount, MaxCount),
                tags = Tags,
                buffs = [.. GetBuffs()],
                target = Target,
                trait = (Traits ?? []).Aggregate(BuffTrait, (traits, trait) => traits | trait),
            }
        );

    public SSpellInfo ToSpellInfo(SpellData Ref)
    {
        // Only null members fall back to the base, so an empty Actions array stays empty and gives
        // a form without actions. Amounts are joined instead, and SpellType is taken from the base
        // even if this form sets one.
        var data = SetReference(Ref);
        // Complete runs on the merged copy, so that its delegates see the inherited actions and
        // amounts. Called on this object, they would see only what the form sets itself.
        return data.Complete(
            new(data.Cost, data.CoolTime)
            {
                name = Name!,
                reference = Reference,
                trait = data.BuffTrait,
            }
        );
    }

    /// <summary>
    /// The lambdas store no numbers. They evaluate the expressions again on each call, so the
    /// values follow the current state of the card and the characters.
    /// </summary>
    SSpellInfo Complete(SSpellInfo info) =>
        info with
        {
            texturePath = ImagePath,
            funcDic = (Amounts ?? []).Keys.ToDictionary<string, string, Func<SSpellParams, int>>(
                name => name,
                name => cast => GetValue(name, cast)
            ),
            actionFunc = GetAction,
            actionUnit = GetPassiveUnit(),
        };

    /// <summary>A passive spell shows the texts of its buff.</summary>
    ESpellTrait BuffTrait => SpellType == ESpellType.Passive ? ESpellTrait.Buff : ESpellTrait.None;

    /// <summary>
    /// Returns a copy of this reinforced form with its unset members taken from the base.
    /// </summary>
    public SpellData SetReference(SpellData Ref) =>
        this with
        {
            DropType = EDropType.Special,
            SpellType = Ref.SpellType,
            ImagePath = ImagePath ?? Ref.ImagePath,
            Cost = Cost ?? Ref.Cost,
            CoolTime = CoolTime < 0 ? Ref.CoolTime : CoolTime,
            Actions = Actions ?? Ref.Actions,
            Passives = Passives ?? Ref.Passives,
            Traits = Traits ?? Ref.Traits,
            Effects = Effects ?? Ref.Effects,
            Amounts = Catalogue.Join(Amounts, Ref.Amounts),
        };

    /// <summary>
    /// The widest target among the actions wins: one action on ENEMY and one on ENEMYRANDOM give
    /// ENEMYCAMP. Passives are not looked at, and a spell without actions targets the player.
    /// </summary>
    ETarget Target =>
        HasActionOn(ETarget.ENEMYCAMP) || HasActionOn(ETarget.ENEMYRANDOM) ? ETarget.ENEMYCAMP
        : HasActionOn(ETarget.ENEMY) ? ETarget.ENEMY
        : ETarget.PLAYER;

    bool HasActionOn(ETarget target) =>
        Array.Exists(Actions ?? [], action => action.Target == target);

    /// <summary>The buffs that the spell's actions name, with duplicates.</summary>
    public IEnumerable<EBuff> GetBuffs() =>
        (Actions ?? [])
            .Concat((Passives ?? []).Values.SelectMany(passive => passive.Actions ?? []))
            .Select(action => action.Buff)
            .Where(buff => buff != EBuff.NONE);

    /// <summary>
    /// The values are gathered once, before the first action is built. An action that changes a
    /// counter therefore does not alter the amounts of later actions in the same cast.
    /// </summary>
    public SAction GetAction(SSpellParams sparams) =>
        GetAction(Actions, sparams, GetValues(sparams, []));

    public SAction GetAction(
        SpellPassive? passive,
        SSpellParams sparams,
        IEnumerable<(string, int)> additional
    ) => GetAction(passive?.Actions, sparams, GetValues(sparams, additional));

    /// <summary>
    /// Actions whose condition fails are left out, because an empty child action would cancel the
    /// cast.
    /// </summary>
    static SAction GetAction(
        SpellAction[]? actions,
        SSpellParams sparams,
        (string, int)[] values
    ) =>
        (actions ?? [])
            .Select(action => action.ToSAction(sparams.self, values))
            .Where(action => !action.IsNone())
            .ToArray() switch
        {
            [var only] => only,
            var all => [.. all],
        };

    /// <summary>
    /// A hook is set only for a passive type that the spell defines; the others stay as the new
    /// unit has them. The names added in each hook exist only in the expressions of that passive
    /// type.
    /// </summary>
    public ActionPassiveUnit<SSpellParams>? GetPassiveUnit()
    {
        if (Passives == null)
            return null;
        var unit = new ActionPassiveUnit<SSpellParams>();
        if (Passives.TryGetValue(SpellPassive.EType.AfterAttack, out var attack))
            unit.onAfterAttackAction = (card, _, hit) =>
                React(
                    attack,
                    card,
                    hit.Trigger,
                    ("LostHealth", hit.LostHealth),
                    ("LostShield", hit.LostShield)
                );
        // ChangedBuff is the buff's enum number, the same number that a Buff: term gives, so a
        // condition can compare the two with a single = sign.
        if (Passives.TryGetValue(SpellPassive.EType.AfterBuff, out var given))
            unit.onAfterBuffAction = (card, _, gain) =>
                React(
                    given,
                    card,
                    gain.Trigger,
                    ("ChangedBuff", (int)gain.Kind),
                    ("ChangedAmount", gain.Gain)
                );
        if (Passives.TryGetValue(SpellPassive.EType.Death, out var death))
            unit.onKilled = (card, _, kill) => React(death, card, kill.Trigger);
        return unit;
    }

    /// <summary>
    /// Here card belongs to the spell that owns the passive, and trigger is the action that set it
    /// off. Expressions can thus compare SpellSelf with SpellCaster.
    /// </summary>
    SAction React(
        SpellPassive passive,
        SSpellParams card,
        SAction trigger,
        params (string, int)[] additional
    ) => GetAction(passive, card, GetPassiveBasicValues(trigger, additional));

    /// <summary>
    /// Only the card's own variables are known on this path. An amount that names an event value
    /// such as LostHealth counts that term as 0 and logs an error.
    /// </summary>
    public int GetValue(string name, SSpellParams sparams) =>
        GetValue(name, sparams, GetBasicValues(sparams));

    /// <summary>
    /// Amounts take From and To from the cast, whereas the expressions of an action take the player
    /// and that action's own targets. The same target variable can therefore differ between them.
    /// An unknown name gives 0.
    /// </summary>
    int GetValue(string name, SSpellParams sparams, IEnumerable<(string, int)> values) =>
        Amounts?.TryGetValue(name, out string? equation) == true
            ? new SpellEquation
            {
                From = sparams.from,
                To = sparams.to,
                Equation = equation,
            }.GetValue(values)
            : 0;

    /// <summary>The variables about the card that every expression can use.</summary>
    public static IEnumerable<(string, int)> GetBasicValues(SSpellParams sparams) =>
        [
            ("SpellSelf", SpellBookCharacter.GetSpellSIdx(sparams.self)),
            ("SpellSelfType", TypeNumber(sparams.self)),
            .. (sparams.self?.AllValues() ?? []).Select(held =>
                ($"SpellValue:{held.Key}", held.Value)
            ),
        ];

    /// <summary>
    /// The basic variables plus the spell's amounts. Amounts cannot refer to each other.
    /// </summary>
    public (string, int)[] GetValues(SSpellParams sparams, IEnumerable<(string, int)> additional)
    {
        (string, int)[] values = [.. GetBasicValues(sparams), .. additional];
        // Each amount is evaluated against the list without amounts, which rules out cycles.
        // Amounts come last because the later entry wins when SpellEquation builds its map, so an
        // amount replaces a card or event variable of the same name.
        return
        [
            .. values,
            .. (Amounts ?? []).Keys.Select(name => (name, GetValue(name, sparams, values))),
        ];
    }

    /// <summary>The variables about the card whose action triggered a passive.</summary>
    public static IEnumerable<(string, int)> GetPassiveBasicValues(
        SAction trigger,
        IEnumerable<(string, int)> additional
    ) =>
        [
            ("SpellCaster", SpellBookCharacter.GetSpellSIdx(trigger.GetSpellCaster())),
            ("SpellCasterType", TypeNumber(trigger.GetSpellCaster())),
            .. additional,
        ];

    /// <summary>
    /// A missing card, or a type above Passive, gives -1, which matches none of the SpellType
    /// names.
    /// </summary>
    static int TypeNumber(SpellCore? card) =>
        card?.Info.type is { } type and <= ESpellType.Passive ? SpellTypeBase + (int)type : -1;
}
