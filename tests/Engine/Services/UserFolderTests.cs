namespace Morvellan.Tests;

public class UserFolderTests
{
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
