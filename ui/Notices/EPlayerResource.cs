namespace MorvellanUI;

/// <summary>The kind of resource that a notice announces.</summary>
public enum EPlayerResource
{
    Spell,
    Relic,
    Gold,
    Element,
    Health,
    MaxHealth,
    Key,
    Empty,
    Level,
    Notice,
    Stat,
    BossAshes,
    Daily,
    RuneTicket,
    Rune,
    Playpass1,
    Playpass2,
    ExpBooster,
    RunePiece,
    NoAds,
    NewDifficulty,
    Snack,
    Stone,
    Chicken,
    RuneFusionToken,
    Dummy = 999,
}
