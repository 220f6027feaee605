using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanUI;

/// <summary>How a picture is made from its icon.</summary>
public enum Recipe
{
    /// <summary>Layers of cut paper lit from behind, for creatures and objects.</summary>
    Lantern,

    /// <summary>One flat colour with a dark border, for counters and small marks.</summary>
    Sticker,

    /// <summary>One flat colour, for icons on buttons.</summary>
    Flat,
}

/// <summary>
/// Creates textures from icons, as the tables in assets/pictures/*.json describe them.
/// </summary>
public static class PictureTable
{
    /// <summary>
    /// Colours is the name of a colour set from a table, or a list "#RRGGBB #RRGGBB ...". A lantern
    /// takes the top, bottom and light colours, and optionally a border colour.
    /// </summary>
    sealed record Row(string Icon, string Colours, Recipe Recipe = Recipe.Lantern);

    static readonly JsonSerializerOptions options = new()
    {
        Converters = { new JsonStringEnumConverter() },
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };
    static readonly Dictionary<string, string> colourSets = [];

    public static List<Texture> Load()
    {
        var folder = Assets.Path("pictures");
        var files = Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories)
            : [];
        return Read([.. files.Select(file => (Path.GetFileName(file), File.ReadAllText(file)))]);
    }

    /// <summary>
    /// Every icon is available without a table row: "Icon/NAME" is flat and white, ready for
    /// tinting, and "Sticker/NAME" has a border. Returns null for other paths.
    /// </summary>
    public static Texture? FromIconPath(string path) =>
        path.StartsWith("Icon/") ? FromIcon(path, path[5..], Recipe.Flat)
        : path.StartsWith("Sticker/") ? FromIcon(path, path[8..], Recipe.Sticker)
        : null;

    /// <summary>
    /// Parses tables whose rows are pictures or named colour sets. A broken row is logged and
    /// skipped.
    /// </summary>
    public static List<Texture> Read(params (string Name, string Json)[] tables)
    {
        var textures = new List<Texture>();
        var rows = tables.SelectMany(table => Rows(table.Name, table.Json)).ToArray();
        foreach (
            var (_, path, value) in rows.Where(row => row.Value.ValueKind == JsonValueKind.String)
        )
            colourSets[path] = value.GetString()!;
        foreach (
            var (table, path, value) in rows.Where(row =>
                row.Value.ValueKind != JsonValueKind.String
            )
        )
            try
            {
                textures.Add(
                    Make(
                        path,
                        value.Deserialize<Row>(options) ?? throw new FormatException("it is null")
                    )
                );
            }
            catch (Exception error) when (error is JsonException or FormatException)
            {
                Log.Error($"{table}: the picture \"{path}\" is left out: {error.Message}");
            }
        return textures;
    }

    static (string Table, string Path, JsonElement Value)[] Rows(string table, string json)
    {
        try
        {
            var rows = JsonElement.Parse(json).EnumerateObject();
            return [.. rows.Select(row => (table, row.Name, row.Value))];
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Assets.ReportBroken(table, error.Message);
            return [];
        }
    }

    static Texture? FromIcon(string path, string icon, Recipe recipe) =>
        Icons.Exists(icon) ? Make(path, new(icon, "#FFFFFF", recipe)) : null;

    static Texture Make(string path, Row row)
    {
        if (!Icons.Exists(row.Icon))
            throw new FormatException($"no icon is called \"{row.Icon}\"");
        var written = colourSets.GetValueOrDefault(row.Colours, row.Colours).Split(' ');
        var colours = Array.ConvertAll(written, ParseColour);
        int needed = row.Recipe == Recipe.Lantern ? 3 : 1;
        if (colours.Length < needed)
            throw new FormatException($"{row.Recipe} needs {needed} colours");
        return new(path, (canvas, size, isLit) => Paint(canvas, row, colours, size.X, isLit))
        {
            Icon = row.Icon,
            Paper = row.Recipe == Recipe.Lantern ? Mix(colours[0], colours[1], .6f) : colours[0],
            Light = colours[Math.Min(2, colours.Length - 1)],
        };
    }

    static SKColor ParseColour(string colour) =>
        SKColor.TryParse(colour, out var read)
            ? read
            : throw new FormatException($"\"{colour}\" is no colour");

    static void Paint(SKCanvas canvas, Row row, SKColor[] colours, float size, bool isLit)
    {
        // Small pictures need a wider border to stay readable.
        float border = size switch
        {
            > 140 => 16,
            > 70 => 22,
            _ => 28,
        };
        if (row.Recipe == Recipe.Lantern)
            canvas.Lantern(
                row.Icon,
                0,
                0,
                size,
                new(colours[0], colours[1], colours[2]),
                border,
                lit: isLit,
                borderColour: colours.Length > 3 ? colours[3] : null
            );
        else
            canvas.Sticker(
                row.Icon,
                0,
                0,
                size,
                colours[0],
                row.Recipe == Recipe.Sticker ? Ink : null,
                border
            );
    }
}
