namespace MorvellanLogic;

/// <summary>a buff that a character holds</summary>
public sealed class Buff(Character owner, EBuff type) : IActionCaster
{
    public Character Owner => owner;
    public EBuff Type => type;
    public int Value { get; internal set; }

    /// <summary>
    /// who gave it: 0 nobody or the player, slot + 1 somebody of the holder's own camp, -(slot + 1)
    /// somebody of the camp that the holder aims at
    /// </summary>
    public int Caster { get; internal set; }

    /// <summary>its entry, with the numbers that it has for its holder</summary>
    public SBuff Info { get; } = BuffManager.GetInfo(type) with { owner = owner };
}
