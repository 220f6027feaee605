/*
 * Passes the run's map requests on to the one MapView, handing over the caller's token and
 * returning the view's own task. OpenMap and RefreshMap do nothing while their instance is null;
 * the others need the view to exist.
 */
namespace MorvellanUI;

partial class RunScreen
{
    /// <summary>
    /// The methods that use this are not async, so the exception leaves the call itself, not the
    /// returned task.
    /// </summary>
    static MapView MapScreen =>
        MapView.Instance ?? throw new InvalidOperationException("The map has not been shown");

    public void OpenMap() => ViewManager.Instance?.GoToMapView();

    public Task ShowMap(EActOpenType openType, CancellationToken token) =>
        MapScreen.GoToAct(openType, token);

    public void RefreshMap() => MapView.Instance?.Sync();

    public Task<MapTileData> ChooseTile(CancellationToken token) => MapScreen.ChooseTile(token);

    public Task ShowMove(bool isByCanal, CancellationToken token) =>
        MapScreen.MoveChar(isByCanal, token);

    public Task ShowFog(CancellationToken token) => MapScreen.MoveFog(token);

    public Task ShowUnveiled(CancellationToken token) => MapScreen.ShowUnveiled(token);

    public Task ShowElites(CancellationToken token) => MapScreen.ShowElites(token);

    public Task ShowBanner(EMapEvent visit, CancellationToken token) =>
        MapScreen.ShowBanner(visit, token);

    public Task<bool> AskCanal(CancellationToken token) => MapScreen.AskCanal(token);
}
