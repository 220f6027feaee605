namespace Morvellan.Tests;

/// <summary>
/// Calls back at each moment at which the rules ask for a save, until it is disposed.
/// </summary>
sealed class SaveRequests : IDisposable
{
    readonly Action onRequest;

    public SaveRequests(Action onRequest) => SaveSlot.Requested += this.onRequest = onRequest;

    public void Dispose() => SaveSlot.Requested -= onRequest;
}
