using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// Where a screen names the wrong term or picture, the right one is usually left without a user. What
/// the code puts together counts as used if its string literals and known ids can form it.
/// </summary>
public sealed class UnusedTextTests
{
    static readonly Assembly[] libraries =
    [
        typeof(ViewManager).Assembly,
        typeof(Player).Assembly,
        Assembly.Load("IAP"),
        typeof(AccountServer).Assembly,
        typeof(MorvellanCoreUtil).Assembly,
        typeof(Terms).Assembly,
    ];

    readonly HashSet<string> literals = [],
        ids = [.. ViewManager.Catalogue.Keys];

    public UnusedTextTests()
    {
        foreach (var library in libraries)
        {
            AddLiterals(library);
            foreach (var type in library.GetTypes().Where(type => type.IsEnum))
                ids.UnionWith(Enum.GetNames(type));
        }
        foreach (string file in Tables(""))
            if (
                !file.StartsWith(Terms.Folder)
                && !file.StartsWith(Assets.Path("pictures"))
                && !file.Contains("node_modules")
            )
                AddIds(JsonNode.Parse(File.ReadAllText(file)));
        // Texts also show each other.
        foreach (string term in Terms.All(Terms.English))
            AddParts(Terms.Find(term)!);
    }

    static IEnumerable<string> Tables(string folder) =>
        Directory.EnumerateFiles(Assets.Path(folder), "*.json", SearchOption.AllDirectories);

    [Fact]
    public void Every_text_has_a_user()
    {
        // Some things are named by the path of their picture.
        foreach (string file in Tables("pictures"))
            AddIds(JsonNode.Parse(File.ReadAllText(file)));
        Assert.Equal([], Terms.All(Terms.English).Where(term => !IsUsed(term)));
    }

    /// <summary>Texts that arrive later, such as notices, may show any sprite.</summary>
    [Fact]
    public void Every_picture_has_a_user() =>
        Assert.Equal(
            [],
            from file in Tables("pictures")
            from picture in JsonNode.Parse(File.ReadAllText(file))!.AsObject()
            where picture.Value is JsonObject && !picture.Key.StartsWith("Sprite/")
            where !IsUsed(picture.Key)
            select picture.Key
        );

    bool IsUsed(string term)
    {
        if (literals.Contains(term) || ids.Contains(term))
            return true;
        // Which beginnings of the term can be formed, without and with a part that names its group.
        var (plain, grouped) = (new bool[term.Length + 1], new bool[term.Length + 1]);
        plain[0] = true;
        for (int start = 0; start < term.Length; start++)
            if (plain[start] || grouped[start])
                for (int end = start + 1; end <= term.Length; end++)
                {
                    string part = term[start..end];
                    // Shorter literals could form anything.
                    bool isLiteral =
                        literals.Contains(part)
                        && (
                            part.Length > 2
                            || part is "_" or " "
                            || char.IsUpper(part[0])
                            || !char.IsAscii(part[0])
                        );
                    if (!isLiteral && !ids.Contains(part) && !part.All(char.IsAsciiDigit))
                        continue;
                    plain[end] |= plain[start];
                    grouped[end] |= grouped[start] || isLiteral && part.Contains('/');
                }
        return grouped[^1];
    }

    void AddLiterals(Assembly library)
    {
        using var file = new PEReader(File.OpenRead(library.Location));
        var metadata = file.GetMetadataReader();
        for (
            var handle = MetadataTokens.UserStringHandle(1);
            !handle.IsNil;
            handle = metadata.GetNextHandle(handle)
        )
            AddParts(metadata.GetUserString(handle));
    }

    /// <summary>A literal can join several terms, or hold them as parameters.</summary>
    void AddParts(string literal) =>
        literals.UnionWith([
            literal,
            .. literal.Replace("{[T:", "{[").Split('|', '{', '}', '[', ']'),
        ]);

    void AddIds(JsonNode? node)
    {
        switch (node)
        {
            case JsonObject fields:
                foreach (var (name, value) in fields)
                {
                    ids.Add(name);
                    AddIds(value);
                }
                break;
            case JsonArray items:
                foreach (var item in items)
                    AddIds(item);
                break;
            case JsonValue value when value.TryGetValue(out string? text):
                ids.Add(text);
                break;
        }
    }
}
