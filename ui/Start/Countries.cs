using System.Text.Json;

namespace MorvellanUI;

/// <summary>The countries that a profile can show, by their lower-case two-letter codes.</summary>
public static class Countries
{
    const string FlagFolder = "Flag/";

    static readonly Lazy<string[]> codes = new(() => ReadCodes(Assets.Path("countries.json")));

    public static string[] GetAllCountries() => codes.Value;

    /// <summary>A missing or damaged file is logged and gives an empty list.</summary>
    public static string[] ReadCodes(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<string[]>(File.ReadAllText(file)) ?? [];
        }
        catch (Exception error)
            when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Assets.ReportBroken(file, error.Message);
            return [];
        }
    }

    /// <summary>Null for a code that is not in the list.</summary>
    public static Texture? GetFlag(string? code) => Textures.Find(FlagFolder + code);

    public static string TermOf(string code) => "Country/#" + code;

    /// <summary>In the alphabetical order of their names in the current language.</summary>
    public static IEnumerable<string> Sorted() =>
        codes.Value.OrderBy(code => Terms.Translate(TermOf(code)), Terms.Alphabetical);

    /// <summary>The texture for a path such as "Flag/kr", or null for any other path.</summary>
    internal static Texture? CreateFlag(string path) =>
        path.StartsWith(FlagFolder)
        && path[FlagFolder.Length..] is var code
        && codes.Value.Contains(code)
        && Assets.Find($"flags/{code}.png") is { } file
            ? new(path, (canvas, size) => PaintFlag(canvas, size, file)) { Proportion = 1.5f }
            : null;

    static void PaintFlag(SKCanvas canvas, Vec2 size, string file)
    {
        using var flag = SKImage.FromEncodedData(file);
        if (flag == null)
        {
            Assets.ReportBroken(file, "It is no picture.");
            return;
        }
        var area = SKRect.Create(size.X, size.Y).AspectFit(new(flag.Width, flag.Height));
        canvas.DrawImage(flag, area, new SKSamplingOptions(SKCubicResampler.Mitchell));
    }
}
