namespace MorvellanLogic;

/// <summary>The colours of orbs.</summary>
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
