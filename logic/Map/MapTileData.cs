namespace MorvellanLogic;

[Flags]
public enum EMapTileState
{
    NONE = 0,

    /// <summary>The tile's visit is over.</summary>
    CLOSED = 1,

    /// <summary>Never stored; see <see cref="MapData.IsEffected"/>.</summary>
    EEFFECTED = 2,
    BATTLE = 16,
}

/// <summary>One tile of a map.</summary>
public sealed class MapTileData
{
    public const int ShownAsEvent = 1,
        ShownAsBattle = 2;

    public bool Activated = true;
    public int GroupId = -1;

    /// <summary>The tile's index in <see cref="MapData.Tiles"/>.</summary>
    public int SiblingIdx;

    /// <summary>Row y counts from the apex and has the columns 0 to y.</summary>
    public (int x, int y) Position;
    public EMapTile Type;

    /// <summary>The kind that the tile is disguised as, or VOID.</summary>
    public EMapTile HideTo = EMapTile.VOID;
    public EMapTileState State;
    public bool Selectable;

    /// <summary>What scouting has revealed about a field, or 0.</summary>
    public int ShowTileType;

    public bool IsClosed => State.HasFlag(EMapTileState.CLOSED);

    /// <summary>The kind that the player sees.</summary>
    public EMapTile VisibleType => HideTo == EMapTile.VOID ? Type : HideTo;
}
