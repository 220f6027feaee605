using System.Text.Json;

namespace MorvellanServer;

/// <summary>
/// Reads the files under assets that the game and the server share. Nothing works without them, so
/// the program contains a copy for the case that one is missing or damaged.
/// </summary>
public static class Tables
{
    /// <summary>Gets the path of each file that cannot be read, and the reason.</summary>
    public static Action<string, string> Broken { get; set; } =
        (file, fault) => Console.Error.WriteLine($"{file} cannot be read: {fault}");

    /// <summary>A name that stands twice would otherwise fail whoever reads the object first.</summary>
    static readonly JsonSerializerOptions options = new(Json.Options)
    {
        AllowDuplicateProperties = false,
    };

    public static string PathOf(string name) =>
        Path.Combine(AppContext.BaseDirectory, "assets", name + ".json");

    public static T Load<T>(string name) => Load<T>(name, PathOf(name));

    /// <param name="name">The shipped file that takes the place of a broken one.</param>
    /// <param name="file">The file to read.</param>
    public static T Load<T>(string name, string file)
    {
        try
        {
            return Parse<T>(File.ReadAllBytes(file));
        }
        catch (Exception error)
            when (error
                    is JsonException
                        or ArgumentException
                        or IOException
                        or UnauthorizedAccessException
            )
        {
            Broken(file, error.Message);
            using var copy = new MemoryStream();
            typeof(Tables).Assembly.GetManifestResourceStream(Path.GetFileName(name))!.CopyTo(copy);
            return Parse<T>(copy.ToArray());
        }
    }

    static T Parse<T>(byte[] json) =>
        JsonSerializer.Deserialize<T>(json, options)
        ?? throw new JsonException("The file is empty.");
}
