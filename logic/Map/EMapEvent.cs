namespace MorvellanLogic;

/// what a visit to a tile is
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
