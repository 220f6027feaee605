namespace MorvellanLogic;

/// <summary>
/// Everything that one cast, or one hook of a spell, goes by. Actions that it makes come from the
/// caster.
/// </summary>
public sealed record SSpellParams(SSpellInfo info, Character? from, SpellCore? self)
{
    public Character[]? to { get; init; }

    /// <summary>the cast does not start the cooldown</summary>
    public bool freeCooling { get; init; }

    /// <summary>what the cast does</summary>
    public SAction action { get; init; } = SAction.None();

    public int Func(int idx) => info.funcs![idx](this);

    public int Func(string name) => info.funcDic![name](this);

    public EBuff Buff(int idx) => info.buffs![idx];

    public string Effect(string name) => info.effectList![name];

    /// <summary>hits the targets</summary>
    public SAction Attack(int damage, EDamageType type = EDamageType.Direct) =>
        SAction.Attack(from, damage, type, to ?? []);

    /// <summary>gives the targets a buff of the spell's list</summary>
    public SAction TargetBuff(int idx, int value) => SAction.Buff(from, Buff(idx), value, to ?? []);

    /// <summary>costs the caster health</summary>
    public SAction SelfAttack(int damage) =>
        SAction.Attack(from, damage, EDamageType.Absolute, Self);

    public SAction SelfShield(int shield) => SAction.SelfShield(from, shield, EShieldType.Direct);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(from, heal);

    /// <summary>gives the caster a buff of the spell's list</summary>
    public SAction SelfBuff(int idx, int value) => SAction.SelfBuff(from, Buff(idx), value);

    /// <summary>changes what the caster has of a buff of the spell's list to this much</summary>
    public SAction SetBuff(int idx, int value) => SAction.SetBuff(from, Buff(idx), value, Self);

    /// <summary>draws orbs of any colour</summary>
    public SAction Draw(int count) => SAction.Draw(from, count, ETimeLimit.NOW, EElement.None);

    /// <summary>
    /// lets the number grow that the card keeps for itself until the fight is over
    /// </summary>
    public SAction Grow(int value) => SAction.Custom(_ => self?.AddValue("Additional", value));

    /// <summary>the caster, for lists of targets</summary>
    public Character[] Self => from == null ? [] : [from];

    /// <summary>how many orbs the spell costs</summary>
    public int Cost => info.elements?.Length ?? 0;

    public Character[] Enemies => from?.AllTargets ?? [];

    /// <summary>those of these, or of all enemies, that are about to do this</summary>
    public Character[] Intending(EEnemyActionType action, Character[]? among = null) =>
        Array.FindAll(
            among ?? Enemies,
            enemy => enemy is CharacterEnemy monster && monster.IsSampledActionType(action)
        );

    public int CountIntending(EEnemyActionType action, Character[]? among = null) =>
        Intending(action, among).Length;

    /// <summary>how much the caster has of a buff of the spell's list</summary>
    public int Held(int idx) => from?.GetBuff(Buff(idx), 0) ?? 0;

    /// <summary>the orbs of a colour that all spells of the run cost</summary>
    public int CountOwned(EElement element) => Player.Elements.Count(orb => orb.type == element);

    public int Grown => self?.GetValue("Additional") ?? 0;

    /// <summary>the card, for lists of cards</summary>
    public SpellCore[] Itself => self == null ? [] : [self];

    /// <summary>all cards of the book</summary>
    public SpellCore[] Cards => SpellBookCharacter.Instance?.Spells ?? [];

    /// <summary>those of one spell, reinforced or not</summary>
    public SpellCore[] CardsOf(string name) =>
        Array.FindAll(Cards, card => card.Info.BaseName == name);

    /// <summary>those of one colour that can't be cast yet</summary>
    public SpellCore[] CardsCooling(ESpellType type) =>
        Array.FindAll(Cards, card => card.Info.type == type && card.Cooltime > 0);

    /// <summary>whether it was this card that brought the action about</summary>
    public bool IsCauseOf(SAction action) => self != null && action.GetSpellCaster() == self;
}
