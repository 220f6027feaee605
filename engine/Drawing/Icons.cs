using System.Text;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// The vector icons in assets/icons.json, each on a 512 x 512 grid. An icon that the file lacks is
/// named by its own SVG path data, which begins with "M" and a digit.
/// </summary>
public static class Icons
{
    static readonly string file = Assets.Path("icons.json");
    static readonly Lazy<SafeFileHandle> handle = new(static () => File.OpenHandle(file));
    static readonly Lazy<Dictionary<string, (int Offset, int Length)>> outlines = new(BuildIndex);
    static readonly Dictionary<string, SKPath> icons = [],
        solids = [];
    static readonly Dictionary<(string, float), SKPath> grownSolids = [];

    public static bool Exists(string name) => IsOutline(name) || outlines.Value.ContainsKey(name);

    /// <summary>Returns the icon's outline, or a crossed frame for an unknown name.</summary>
    public static SKPath Icon(string name) => GetOrAdd(icons, name, Parse);

    /// <summary>Returns the icon's silhouette, with its holes filled.</summary>
    public static SKPath Solid(string name) => GetOrAdd(solids, name, n => Icon(n).Filled());

    /// <summary>Returns the silhouette expanded by this border width.</summary>
    public static SKPath GrownSolid(string name, float border) =>
        GetOrAdd(grownSolids, (name, border), key => Solid(key.Item1).Grown(key.Item2));

    static bool IsOutline(string name) => name is ['M', >= '0' and <= '9', ..];

    static SKPath GetOrAdd<TKey>(Dictionary<TKey, SKPath> cache, TKey key, Func<TKey, SKPath> make)
        where TKey : notnull =>
        cache.TryGetValue(key, out var path) ? path : cache[key] = make(key);

    static SKPath Parse(string name)
    {
        if (IsOutline(name) && SKPath.ParseSvgPathData(name) is { } drawn)
            return drawn;
        if (outlines.Value.TryGetValue(name, out var place))
        {
            var outline = new byte[place.Length];
            RandomAccess.Read(handle.Value, outline, place.Offset);
            return SKPath.ParseSvgPathData(Encoding.UTF8.GetString(outline));
        }
        Log.Warning($"No icon is called \"{name}\"");
        return SKPath.ParseSvgPathData(
            "M32 32H480V480H32ZM72 100V412L228 256ZM100 72L256 228L412 72ZM440 100L284 256L440 412ZM412 440L256 284L100 440Z"
        );
    }

    /// <summary>
    /// Finds each icon's outline in the file, which is too large to keep. Parsing it as JSON would
    /// delay the start by a tenth of a second.
    /// </summary>
    static Dictionary<string, (int, int)> BuildIndex()
    {
        byte[] content;
        try
        {
            content = File.ReadAllBytes(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Assets.ReportBroken(file, error.Message);
            return [];
        }
        ReadOnlySpan<byte> json = content,
            outlineStart = " d=\\\""u8;
        if (!json.TrimEnd("\r\n "u8).EndsWith("}"u8))
            Assets.ReportBroken(file, "It is cut short.");
        var places = new Dictionary<string, (int, int)>(5000);
        int offset = 0;
        while (json[offset..].IndexOf("\"body\""u8) is >= 0 and var step)
        {
            offset += step;
            int end = json[..offset].LastIndexOf("\":"u8),
                start = json[..end].LastIndexOf((byte)'"') + 1;
            offset += json[offset..].IndexOf(outlineStart) + outlineStart.Length;
            places[Encoding.UTF8.GetString(json[start..end])] = (
                offset,
                json[offset..].IndexOf((byte)'\\')
            );
        }
        return places;
    }
}
