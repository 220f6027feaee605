namespace MorvellanUI;

/// <summary>The map has no view yet.</summary>
partial class RunScreen
{
    public Task ShowMap(EActOpenType openType, CancellationToken token) =>
        throw new NotSupportedException();

    public void RefreshMap() => throw new NotSupportedException();

    public Task<MapTileData> ChooseTile(CancellationToken token) =>
        throw new NotSupportedException();

    public Task ShowMove(bool isByCanal, CancellationToken token) =>
        throw new NotSupportedException();

    public Task ShowFog(CancellationToken token) => throw new NotSupportedException();

    public Task ShowUnveiled(CancellationToken token) => throw new NotSupportedException();

    public Task ShowElites(CancellationToken token) => throw new NotSupportedException();

    public Task ShowBanner(EMapEvent visit, CancellationToken token) =>
        throw new NotSupportedException();

    public Task<bool> AskCanal(CancellationToken token) => throw new NotSupportedException();
}
