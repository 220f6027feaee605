namespace MorvellanLogic;

/// <summary>How the map comes onto the screen.</summary>
public enum EActOpenType
{
    /// <summary>Back from a fight.</summary>
    None,

    /// <summary>A loaded run: the act is shown from its boss down, with its card.</summary>
    ShowAct,

    /// <summary>A new map, which is then shown like <see cref="ShowAct"/>.</summary>
    NextAct,

    /// <summary>A loaded run that is in the middle of a special event.</summary>
    Loading,

    /// <summary>A loaded run that is in a visit or fight with music of its own.</summary>
    LoadingQuietly,
}

/// <summary>
/// The moments of the map. Each is reported after <see cref="MapData.Current"/> has changed.
/// </summary>
partial interface IRunScreen
{
    /// <summary>
    /// Switches to the map, which closes the open notices. Those of a new act come afterwards.
    /// </summary>
    void OpenMap();

    /// <summary>Shows the current map, and ends when the act has been presented.</summary>
    Task ShowMap(EActOpenType openType, CancellationToken token);

    /// <summary>Tiles have been closed, scouted, or have become selectable or not.</summary>
    void RefreshMap();

    /// <summary>Lets the player choose one of the tiles that are marked as selectable.</summary>
    Task<MapTileData> ChooseTile(CancellationToken token);

    /// <summary>Moves the player's figure to the current tile.</summary>
    Task ShowMove(bool isByCanal, CancellationToken token);

    Task ShowFog(CancellationToken token);

    /// <summary>The current tile has lost its disguise.</summary>
    Task ShowUnveiled(CancellationToken token);

    /// <summary>The elite tiles have been revealed.</summary>
    Task ShowElites(CancellationToken token);

    /// <summary>Shows the banner of a special event, lake, merchant or treasure.</summary>
    Task ShowBanner(EMapEvent visit, CancellationToken token);

    /// <summary>Asks whether the player wants to take the canal.</summary>
    Task<bool> AskCanal(CancellationToken token);
}

partial class NoRunScreen
{
    public void OpenMap() { }

    public Task ShowMap(EActOpenType openType, CancellationToken token) => Task.CompletedTask;

    public void RefreshMap() { }

    /// <summary>Takes the shortest way to the boss.</summary>
    public virtual Task<MapTileData> ChooseTile(CancellationToken token)
    {
        var map = MapData.Current!;
        var steps = map.GetStepsToBoss();
        return Task.FromResult(map.SelectableTiles.MinBy(tile => steps[tile])!);
    }

    public Task ShowMove(bool isByCanal, CancellationToken token) => Task.CompletedTask;

    public Task ShowFog(CancellationToken token) => Task.CompletedTask;

    public Task ShowUnveiled(CancellationToken token) => Task.CompletedTask;

    public Task ShowElites(CancellationToken token) => Task.CompletedTask;

    public virtual Task ShowBanner(EMapEvent visit, CancellationToken token) => Task.CompletedTask;

    public virtual Task<bool> AskCanal(CancellationToken token) => Task.FromResult(false);
}
