namespace MorvellanLogic;

/// Everything that one cast, or one hook of a spell, goes by. Actions that it makes come from the caster.
public sealed record SSpellParams(SSpellInfo info, Character? from, SpellCore? self)
{
    public Character[]? to { get; init; }

    /// the cast does not start the cooldown
    public bool freeCooling { get; init; }

    /// what the cast does
    public SAction action { get; init; } = SAction.None();

    public int Func(int idx) => info.funcs![idx](this);

    public int Func(string name) => info.funcDic![name](this);

    public EBuff Buff(int idx) => info.buffs![idx];

    public string Effect(string name) => info.effectList![name];

    // ---- what spells do

    /// hits the targets
    public SAction Attack(int damage, EDamageType type = EDamageType.Direct) =>
        SAction.Attack(from, damage, type, to ?? []);

    /// gives the targets a buff of the spell's list
    public SAction TargetBuff(int idx, int value) => SAction.Buff(from, Buff(idx), value, to ?? []);

    /// costs the caster health
    public SAction SelfAttack(int damage) =>
        SAction.Attack(from, damage, EDamageType.Absolute, from == null ? [] : [from]);

    public SAction SelfShield(int shield) => SAction.SelfShield(from, shield, EShieldType.Direct);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(from, heal);

    /// gives the caster a buff of the spell's list
    public SAction SelfBuff(int idx, int value) => SAction.SelfBuff(from, Buff(idx), value);

    /// draws orbs of any colour
    public SAction Draw(int count) => SAction.Draw(from, count, ETimeLimit.NOW, EElement.None);

    /// lets the number grow that the card keeps for itself until the fight is over
    public SAction Grow(int value) => SAction.Custom(_ => self?.AddValue("Additional", value));

    // ---- what spells look at

    /// how many orbs the spell costs
    public int Cost => info.elements?.Length ?? 0;

    public Character[] Enemies => from?.AllTargets ?? [];

    /// how many of these, or of all enemies, are about to do this
    public int CountIntending(EEnemyActionType action, Character[]? among = null) =>
        (among ?? Enemies).Count(enemy =>
            enemy is CharacterEnemy monster && monster.IsSampledActionType(action)
        );

    /// how much the caster has of a buff of the spell's list
    public int Held(int idx) => from?.GetBuff(Buff(idx), 0) ?? 0;

    /// the orbs of a colour that all spells of the run cost
    public int CountOwned(EElement element) => Player.Elements.Count(orb => orb.type == element);

    public int Grown => self?.GetValue("Additional") ?? 0;

    /// the card, for lists of cards
    public SpellCore[] Itself => self == null ? [] : [self];

    /// all cards of the book
    public SpellCore[] Cards => SpellBookCharacter.Instance?.Spells ?? [];

    /// those of one spell, reinforced or not
    public SpellCore[] CardsOf(string name) =>
        Array.FindAll(Cards, card => card.Info.BaseName == name);

    /// whether it was this card that brought the action about
    public bool IsCauseOf(SAction action) => self != null && action.GetSpellCaster() == self;
}
