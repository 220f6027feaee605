using System.Text;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The vector icons in assets/icons.json, each on a 512 x 512 grid.</summary>
public static class Icons
{
    static readonly Lazy<(byte[] File, Dictionary<string, int> Places)> catalogue = new(Open);
    static readonly Dictionary<string, SKPath> icons = [],
        solids = [];
    static readonly Dictionary<(string, float), SKPath> grownSolids = [];

    public static bool Exists(string name) => catalogue.Value.Places.ContainsKey(name);

    /// <summary>Returns the icon's outline, or a crossed frame for an unknown name.</summary>
    public static SKPath Icon(string name) => Kept(icons, name, Cut);

    /// <summary>Returns the icon's silhouette, with its holes filled.</summary>
    public static SKPath Solid(string name) => Kept(solids, name, n => Icon(n).Filled());

    /// <summary>Returns the silhouette expanded by this border width.</summary>
    public static SKPath GrownSolid(string name, float border) =>
        Kept(grownSolids, (name, border), key => Solid(key.Item1).Grown(key.Item2));

    static SKPath Kept<TKey>(Dictionary<TKey, SKPath> kept, TKey key, Func<TKey, SKPath> make)
        where TKey : notnull => kept.TryGetValue(key, out var path) ? path : kept[key] = make(key);

    static SKPath Cut(string name)
    {
        var (file, places) = catalogue.Value;
        if (places.TryGetValue(name, out int place))
        {
            var outline = file.AsSpan(place);
            outline = outline[(outline.IndexOf(" d=\\\""u8) + 5)..];
            outline = outline[..outline.IndexOf((byte)'\\')];
            return SKPath.ParseSvgPathData(Encoding.UTF8.GetString(outline));
        }
        Log.Warning($"No icon is called \"{name}\"");
        return SKPath.ParseSvgPathData(
            "M32 32H480V480H32ZM72 100V412L228 256ZM100 72L256 228L412 72ZM440 100L284 256L440 412ZM412 440L256 284L100 440Z"
        );
    }

    /// <summary>
    /// Indexes the byte offset of each icon. Parsing the whole file as JSON would delay the start
    /// by a tenth of a second.
    /// </summary>
    static (byte[], Dictionary<string, int>) Open()
    {
        var file = File.ReadAllBytes(Assets.Path("icons.json"));
        var places = new Dictionary<string, int>(5000);
        var body = "\"body\""u8;
        int place = 0;
        while (file.AsSpan(place).IndexOf(body) is >= 0 and var step)
        {
            place += step;
            int end = file.AsSpan(0, place).LastIndexOf("\":"u8),
                start = file.AsSpan(0, end).LastIndexOf((byte)'"') + 1;
            places[Encoding.UTF8.GetString(file, start, end - start)] = place;
            place += body.Length;
        }
        return (file, places);
    }
}
