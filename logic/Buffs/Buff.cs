namespace MorvellanLogic;

/// <summary>A buff that a character holds.</summary>
public sealed class Buff(Character owner, EBuff type) : IActionCaster
{
    public Character Owner => owner;
    public EBuff Type => type;
    public bool IsDebuff => Info.isDebuff;
    public int Value { get; internal set; }

    /// <summary>
    /// Who gave the buff: 0 for nobody or the player, slot + 1 for a character in the holder's
    /// camp, -(slot + 1) for a character in the opposing camp.
    /// </summary>
    public int Caster { get; internal set; }

    /// <summary>
    /// The catalogue entry, bound to the holder so that its numbers can be computed.
    /// </summary>
    public SBuff Info { get; } = BuffManager.GetInfo(type) with { owner = owner };
}
