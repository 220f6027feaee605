namespace Morvellan.Drivers;

/// <summary>Gives the game an empty user folder, and closes the game before deleting it.</summary>
public sealed class TemporaryUserFolder : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("morvellan-");

    public TemporaryUserFolder() => UserFolder.Path = folder.FullName;

    public void Dispose()
    {
        Loop.Begin();
        ClientData.FinishSaving();
        EffectManager.gameSpeed = 1;
        StaticState.Reset();
        folder.Delete(recursive: true);
    }
}
