namespace Morvellan.Tests;

public class UserFolderTests
{
    const string Name = "Record";

    static string BeingWritten => Path.Combine(UserFolder.Path, Name + ".new");

    [Fact]
    public async Task A_file_is_written_as_soon_as_another_program_releases_it()
    {
        UserFolder.Write(Name, [1]);
        var scanner = File.Create(BeingWritten);
        var write = Task.Run(() => UserFolder.Write(Name, [2]));
        await Task.Delay(100);
        scanner.Dispose();
        await write;

        Assert.Equal([2], UserFolder.Read(Name));
    }

    [Fact]
    public void A_record_is_kept_without_waiting_for_another_program()
    {
        SaveManager.SaveRecord(Name, new[] { 1 });
        SaveManager.FinishRecords();
        using (File.Create(BeingWritten))
            SaveManager.SaveRecord(Name, new[] { 2 });

        Assert.Equal([2], SaveManager.LoadRecord<int[]>(Name)!);
    }

    [Fact]
    public void Other_users_have_no_right_to_the_folder()
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode owner =
            UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Directory.CreateDirectory(UserFolder.Path, owner | UnixFileMode.OtherRead);

        Assert.True(UserFolder.TryClaim(out var claim));

        claim?.Dispose();
        Assert.Equal(owner, File.GetUnixFileMode(UserFolder.Path));
    }
}
