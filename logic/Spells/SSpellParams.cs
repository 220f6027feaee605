namespace MorvellanLogic;

/// <summary>
/// The context of one cast or one hook call of a spell. Its methods build actions whose source is
/// the caster; buff indexes refer to the spell's list of buffs.
/// </summary>
public sealed record SSpellParams(SSpellInfo info, Character? from, SpellCore? self)
{
    public Character[]? to { get; init; }

    /// <summary>Whether the cast leaves the cooldown unstarted.</summary>
    public bool freeCooling { get; init; }

    /// <summary>The action that the cast performs.</summary>
    public SAction action { get; init; } = SAction.None();

    public int Func(int idx) => info.funcs![idx](this);

    public int Func(string name) => info.funcDic![name](this);

    public EBuff Buff(int idx) => info.buffs![idx];

    public string Effect(string name) => info.effectList![name];

    public SAction Attack(int damage, EDamageType type = EDamageType.Direct) =>
        SAction.Attack(from, damage, type, to ?? []);

    public SAction TargetBuff(int idx, int value) => SAction.Buff(from, Buff(idx), value, to ?? []);

    /// <summary>Deals absolute damage to the caster.</summary>
    public SAction SelfAttack(int damage) =>
        SAction.Attack(from, damage, EDamageType.Absolute, Self);

    public SAction SelfShield(int shield) => SAction.SelfShield(from, shield, EShieldType.Direct);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(from, heal);

    public SAction SelfBuff(int idx, int value) => SAction.SelfBuff(from, Buff(idx), value);

    /// <summary>Sets the caster's stacks of a buff to the value.</summary>
    public SAction SetBuff(int idx, int value) => SAction.SetBuff(from, Buff(idx), value, Self);

    /// <summary>Draws orbs of any colour.</summary>
    public SAction Draw(int count) => SAction.Draw(from, count, ETimeLimit.NOW, EElement.None);

    /// <summary>
    /// Adds to the card's growth counter (see Grown), which lasts until the fight ends.
    /// </summary>
    public SAction Grow(int value) => SAction.Custom(_ => self?.AddValue("Additional", value));

    /// <summary>The caster as a target list, empty if there is no caster.</summary>
    public Character[] Self => from == null ? [] : [from];

    /// <summary>The number of orbs that the spell costs.</summary>
    public int Cost => info.elements?.Length ?? 0;

    public Character[] Enemies => from?.AllTargets ?? [];

    /// <summary>
    /// The enemies that intend this action, out of those given or else out of all.
    /// </summary>
    public Character[] Intending(EEnemyActionType action, Character[]? among = null) =>
        Array.FindAll(
            among ?? Enemies,
            enemy => enemy is CharacterEnemy monster && monster.IsSampledActionType(action)
        );

    public int CountIntending(EEnemyActionType action, Character[]? among = null) =>
        Intending(action, among).Length;

    /// <summary>The caster's stacks of a buff.</summary>
    public int Held(int idx) => from?.GetBuff(Buff(idx), 0) ?? 0;

    /// <summary>Counts the orbs of one colour in the costs of all the run's spells.</summary>
    public int CountOwned(EElement element) =>
        (from == null ? Book.SelectMany(spell => spell.elements ?? []) : Player.Elements).Count(
            orb => orb.type == element
        );

    /// <summary>
    /// Outside a fight: the spells and snacks of the run, or those that the next one starts with. A
    /// spell that the player could have is among them, a strengthened one in place of the plain one.
    /// </summary>
    List<SSpellInfo> Book
    {
        get
        {
            var keys = Player.Instance == null ? StartSpells.All : Player.Spells;
            List<SSpellInfo> book = [.. keys.Where(SpellDef.Contains).Select(SpellManager.GetInfo)];
            var snacks = SnackManager.GetEquippedSnack(isLobby: Player.Instance == null);
            book.AddRange(
                snacks
                    .SelectMany(static snack => snack.snackInfo?.paramString ?? [])
                    .Select(SpellManager.GetInfo)
            );
            if (book.Exists(spell => spell.name == info.name))
                return book;
            int plain = book.FindIndex(spell => spell.name == info.BaseName);
            if (plain >= 0)
                book.RemoveAt(plain);
            book.Add(info);
            return book;
        }
    }

    public int Grown => self?.GetValue("Additional") ?? 0;

    /// <summary>The card as a card list, empty if there is no card.</summary>
    public SpellCore[] Itself => self == null ? [] : [self];

    /// <summary>All cards in the book.</summary>
    public SpellCore[] Cards => SpellBookCharacter.Instance?.Spells ?? [];

    /// <summary>Counts the book's spells of one colour, also outside a fight.</summary>
    public int CountInBook(ESpellType type) =>
        (SpellBookCharacter.Instance?.Spells.Select(card => card.Info) ?? Book).Count(spell =>
            spell.type == type
        );

    /// <summary>The cards of one spell, reinforced or not.</summary>
    public SpellCore[] CardsOf(string name) =>
        Array.FindAll(Cards, card => card.Info.BaseName == name);

    /// <summary>The cards of one colour that are on cooldown.</summary>
    public SpellCore[] CardsCooling(ESpellType type) =>
        Array.FindAll(Cards, card => card.Info.type == type && card.Cooltime > 0);

    /// <summary>Whether this card caused the action.</summary>
    public bool IsCauseOf(SAction action) => self != null && action.GetSpellCaster() == self;
}
