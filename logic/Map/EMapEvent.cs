namespace MorvellanLogic;

/// <summary>What happens when a tile is visited.</summary>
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
