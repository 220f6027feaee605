namespace MorvellanUI;

/// <summary>what a notice tells of, and what flies to its counter</summary>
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
