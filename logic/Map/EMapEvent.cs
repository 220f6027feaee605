namespace MorvellanLogic;

/// <summary>what a visit to a tile is</summary>
public enum EMapEvent
{
    NONE,
    BATTLE,
    SPECIAL,
    LAKE,
    SHOP,
    TREASURE,
    CANAL,
    ELITE,
    BOSS,
    EMPTY,
    VISITED,
}
