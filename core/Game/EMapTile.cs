namespace MorvellanCore;

/// <summary>The kinds of map tile. They stand here because IsBoss asks for them.</summary>
public enum EMapTile
{
    EMPTY,
    FIELD,
    FOREST,
    LAKE,
    SHOP,
    TREASURE,
    CANAL,
    ELITE,
    BOSS0,
    BOSS1,
    VOID,
}
