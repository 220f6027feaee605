namespace Morvellan.Bench;

/// <summary>Gives the game an empty user folder, and closes the game before deleting it.</summary>
sealed class TemporaryUserFolder : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("morvellan-bench-");

    public TemporaryUserFolder() => UserFolder.Path = folder.FullName;

    public void Dispose()
    {
        Loop.Begin();
        AccountState.Reset();
        folder.Delete(recursive: true);
    }
}
