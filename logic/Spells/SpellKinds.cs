namespace MorvellanLogic;

/// <summary>The pool that a spell or relic drops from.</summary>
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

    /// <summary>The spell shows the name and description of its first buff.</summary>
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
/// The theme of a spell or relic. A run that favours a tag is offered more entries with that tag.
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
