namespace MorvellanLogic;

/// <summary>where a spell or relic can come from</summary>
public enum EDropType
{
    Start,
    Low,
    Mid,
    Top,
    Special,
    Deprecated,
    Etc,
}

public enum ESpellType
{
    Red,
    Blue,
    Yellow,
    Passive,
    None,
}

[Flags]
public enum ESpellTrait
{
    None,

    /// <summary>stands for its first buff, whose texts it shows</summary>
    Buff,
    Unblindable,
}

public enum ETarget
{
    PLAYER,
    ENEMY,
    ENEMYCAMP,
    ENEMYRANDOM,
    Undefined,
}

/// <summary>
/// What a spell or relic is about. A run that leans towards a tag finds more of it.
/// </summary>
public enum ESpellTag
{
    FirePower,
    Scald,
    Ignite,
    IgnoreShield,
    Shield,
    WaterPower,
    Frost,
    Armor,
    IceThron,
    Concentration,
    Inattentive,
    Passive,
    Berserker,
    Extinction,
    Cooltime,
    Gold,
    Health,
    Keep,
    HighCost,
    Draw,
    None,
}

public enum ESpellLevel
{
    Normal,
    Rare,
    Boss,
}

public enum ESpellState
{
    Available,
    NotEnough,
    NotAllowed,
    Denied,
    Cooling,
    Destroied,
    Unavailable,
    Invalid,
}
