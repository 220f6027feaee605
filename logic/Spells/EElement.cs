namespace MorvellanLogic;

/// the colours of orbs
public enum EElement
{
    Red,
    Blue,
    Yellow,
    Purple,
    Rainbow,
    Grey,
    None,
}
