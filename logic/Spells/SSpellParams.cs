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
        SAction.Attack(from, damage, EDamageType.Absolute, Self);

    public SAction SelfShield(int shield) => SAction.SelfShield(from, shield, EShieldType.Direct);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(from, heal);

    /// gives the caster a buff of the spell's list
    public SAction SelfBuff(int idx, int value) => SAction.SelfBuff(from, Buff(idx), value);

    /// changes what the caster has of a buff of the spell's list to this much
    public SAction SetBuff(int idx, int value) => SAction.SetBuff(from, Buff(idx), value, Self);

    /// draws orbs of any colour
    public SAction Draw(int count) => SAction.Draw(from, count, ETimeLimit.NOW, EElement.None);

    /// lets the number grow that the card keeps for itself until the fight is over
    public SAction Grow(int value) => SAction.Custom(_ => self?.AddValue("Additional", value));

    // ---- what spells look at

    /// the caster, for lists of targets
    public Character[] Self => from == null ? [] : [from];

    /// how many orbs the spell costs
    public int Cost => info.elements?.Length ?? 0;

    public Character[] Enemies => from?.AllTargets ?? [];

    /// those of these, or of all enemies, that are about to do this
    public Character[] Intending(EEnemyActionType action, Character[]? among = null) =>
        Array.FindAll(among ?? Enemies, enemy =>
            enemy is CharacterEnemy monster && monster.IsSampledActionType(action)
        );

    public int CountIntending(EEnemyActionType action, Character[]? among = null) =>
        Intending(action, among).Length;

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

    /// those of one colour that can't be cast yet
    public SpellCore[] CardsCooling(ESpellType type) =>
        Array.FindAll(Cards, card => card.Info.type == type && card.Cooltime > 0);

    /// whether it was this card that brought the action about
    public bool IsCauseOf(SAction action) => self != null && action.GetSpellCaster() == self;
}
