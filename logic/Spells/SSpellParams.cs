namespace MorvellanLogic;

/// Everything that one cast, or one hook of a spell, goes by.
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
}
