/*
 * Checks which paths the resource loader accepts, and that resources added in code are kept apart
 * by type as well as path.
 */
using System.Text.Json.Nodes;

namespace Morvellan.Tests;

public class ResourceTests
{
    readonly Headless game = new();

    /// <summary>
    /// A path may contain ".." as long as it ends up inside the folder; passing through "../assets"
    /// on the way out does not help.
    /// </summary>
    [Theory]
    [InlineData("texts/en/common.json", true)]
    [InlineData("texts/../texts/en/common.json", true)]
    [InlineData("texts/en/None.json", false)]
    [InlineData("../Tests.dll", false)]
    [InlineData("../assets/../Tests.dll", false)]
    [InlineData("/etc/hostname", false)]
    [InlineData("texts/en/common.json\0", false)]
    public void Only_files_of_the_assets_folder_are_found(string path, bool isThere)
    {
        Assert.Equal(isThere, Resources.Load<string>(path) != null);
        Assert.Equal(isThere, Resources.Load<JsonNode>(path) != null);
    }

    [Fact]
    public void Resources_are_found_by_path_and_type()
    {
        Resources.Add<Template>("Test/Lantern", () => new Node { Name = "Lantern" });
        game.Step();
        Template? template = null;
        async Task Load() => template = await Resources.LoadAsync<Template>("Test/Lantern");
        Load().Forget();
        // The load does not finish within the call; it takes a frame.
        Assert.Null(template);
        game.Step();
        // Each call of the template builds a new node.
        Assert.NotSame(template!(), template());
        Assert.Null(Resources.Load<Texture>("Test/Lantern"));
    }
}
