namespace MorvellanCore;

/// <summary>The kinds of map tile. Declared in core because <c>IsBoss</c> needs them.</summary>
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
