namespace MorvellanLogic;

[Flags]
public enum EDamageType
{
    Direct = 1,
    Pierce = 2,
    Break = 4,
    Vampire = 8,
    Absorb = 16,
    Poison = 32,
    Shield = 64,
    Absolute = 128,
    Reflect = 256,
    MaxHealth = 512,
    Kill = 1024,
    Passive = 2048,
}

public static class DamageTypes
{
    /// <summary>Works like HasFlag, which would box its operands inside an async method.</summary>
    public static bool Has(this EDamageType type, EDamageType flag) => (type & flag) == flag;
}

[Flags]
public enum EShieldType
{
    /// <summary>Neither direct nor passive: the shield is granted like a buff.</summary>
    Plain = 0,
    Direct = 1,
    Passive = 2,
}

/// <summary>How long a change to the draw count or the orb capacity lasts.</summary>
public enum ETimeLimit
{
    NOW,
    ONCE,
    BATTLE,
    GAME,
}

public enum ESpellSelectType
{
    RANDOM,
    SELECT,
    SPECIFIC,
}

[Flags]
public enum ESpellSelectFilter
{
    None = 0,
    ExceptLow = 1,
    ExceptMid = 2,
    ExceptTop = 4,
    Red = 8,
    Blue = 16,
    Yellow = 32,
    Passive = 64,
    Colorful = 128,
    Reinforced = 256,
    CanbeZero = 512,
    OnlyLow = 1024,
    OnlyMid = 2048,
    OnlyTop = 4096,
}

/// <summary>The piles of the player's orbs.</summary>
public enum EElementCont
{
    Unused,
    Used,
    Drawed,
    RANDOM,
    All = RANDOM,
}
