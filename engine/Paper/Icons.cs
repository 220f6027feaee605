using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace MorvellanEngine.Paper;

/// The vector icons that all pictures are cut from, each on a grid of 512.
public static partial class Icons
{
    static readonly Lazy<(byte[] File, Dictionary<string, Range> Bodies)> catalogue = new(Open);
    static readonly Dictionary<string, SKPath> icons = [],
        solids = [];
    static readonly Dictionary<(string, float), SKPath> grownSolids = [];

    public static bool Exists(string name) => catalogue.Value.Bodies.ContainsKey(name);

    /// The icon's outline. For an unknown name a crossed frame, which is easily spotted.
    public static SKPath Icon(string name) => Kept(icons, name, Cut);

    /// the icon's silhouette, its holes filled
    public static SKPath Solid(string name) => Kept(solids, name, n => Icon(n).Filled());

    /// the silhouette with a border of this width around it
    public static SKPath GrownSolid(string name, float border) =>
        Kept(grownSolids, (name, border), key => Solid(key.Item1).Grown(key.Item2));

    static SKPath Kept<TKey>(Dictionary<TKey, SKPath> kept, TKey key, Func<TKey, SKPath> make)
        where TKey : notnull => kept.TryGetValue(key, out var path) ? path : kept[key] = make(key);

    static SKPath Cut(string name)
    {
        var (file, bodies) = catalogue.Value;
        if (bodies.TryGetValue(name, out var body))
            return SKPath.ParseSvgPathData(
                Outline().Match(Encoding.UTF8.GetString(file[body])).Groups[1].Value
            );
        Log.Warning($"No icon is called \"{name}\"");
        return SKPath.ParseSvgPathData(
            "M32 32H480V480H32ZM72 100V412L228 256ZM100 72L256 228L412 72ZM440 100L284 256L440 412ZM412 440L256 284L100 440Z"
        );
    }

    /// Only notes where each icon stands: parsing thousands that no screen shows would delay the start.
    static (byte[], Dictionary<string, Range>) Open()
    {
        var file = File.ReadAllBytes(Assets.Path("icons.json"));
        var bodies = new Dictionary<string, Range>(5000);
        var reader = new Utf8JsonReader(file);
        string name = "";
        while (reader.Read())
        {
            if (reader.TokenType != JsonTokenType.PropertyName)
                continue;
            if (reader.CurrentDepth == 2)
                name = reader.GetString()!;
            else if (reader.ValueTextEquals("body") && reader.Read())
                bodies[name] = (int)reader.TokenStartIndex..(int)reader.BytesConsumed;
        }
        return (file, bodies);
    }

    [GeneratedRegex(""" d=\\"([^"\\]+)""")]
    private static partial Regex Outline();
}
