using System.Text;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The vector icons in assets/icons.json, each on a 512 x 512 grid.</summary>
public static class Icons
{
    static readonly Lazy<(byte[] File, Dictionary<string, int> Offsets)> catalogue = new(
        BuildIndex
    );
    static readonly Dictionary<string, SKPath> icons = [],
        solids = [];
    static readonly Dictionary<(string, float), SKPath> grownSolids = [];

    public static bool Exists(string name) => catalogue.Value.Offsets.ContainsKey(name);

    /// <summary>Returns the icon's outline, or a crossed frame for an unknown name.</summary>
    public static SKPath Icon(string name) => GetOrAdd(icons, name, Parse);

    /// <summary>Returns the icon's silhouette, with its holes filled.</summary>
    public static SKPath Solid(string name) => GetOrAdd(solids, name, n => Icon(n).Filled());

    /// <summary>Returns the silhouette expanded by this border width.</summary>
    public static SKPath GrownSolid(string name, float border) =>
        GetOrAdd(grownSolids, (name, border), key => Solid(key.Item1).Grown(key.Item2));

    static SKPath GetOrAdd<TKey>(Dictionary<TKey, SKPath> cache, TKey key, Func<TKey, SKPath> make)
        where TKey : notnull =>
        cache.TryGetValue(key, out var path) ? path : cache[key] = make(key);

    static SKPath Parse(string name)
    {
        var (file, offsets) = catalogue.Value;
        if (offsets.TryGetValue(name, out int offset))
        {
            var outline = file.AsSpan(offset);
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
    static (byte[], Dictionary<string, int>) BuildIndex()
    {
        var file = File.ReadAllBytes(Assets.Path("icons.json"));
        var offsets = new Dictionary<string, int>(5000);
        var body = "\"body\""u8;
        int offset = 0;
        while (file.AsSpan(offset).IndexOf(body) is >= 0 and var step)
        {
            offset += step;
            int end = file.AsSpan(0, offset).LastIndexOf("\":"u8),
                start = file.AsSpan(0, end).LastIndexOf((byte)'"') + 1;
            offsets[Encoding.UTF8.GetString(file, start, end - start)] = offset;
            offset += body.Length;
        }
        return (file, offsets);
    }
}
