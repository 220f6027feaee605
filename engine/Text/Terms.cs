using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace MorvellanEngine;

/// <summary>
/// Supplies text parameters that neither a label nor its ancestors define. Returns null for an
/// unknown name.
/// </summary>
public interface IParameterSource
{
    string? GetParameterValue(string name);
}

/// <summary>
/// The game's texts in every language: one folder per language, with files that map terms to texts.
/// Missing texts fall back to English.
/// <para>In a text, "{[Name]}" stands for a parameter, and "{?part?}" for a part that falls away if one
/// of its parameters is empty. A text that is only another term's parameter is that term's text.</para>
/// </summary>
public static partial class Terms
{
    public const string English = "en";

    static readonly Dictionary<string, Dictionary<string, string>> tables = [];
    static readonly HashSet<(string Language, string Term)> missing = [];
    static readonly List<IParameterSource> sources = [];

    /// <summary>
    /// Overrides Language while Translate runs, so that nested terms use the same language.
    /// </summary>
    static string? languageOverride;

    public static event Action? LanguageChanged;

    public static string Folder
    {
        get;
        set
        {
            field = value;
            tables.Clear();
            missing.Clear();
            InvalidateTranslation();
        }
    } = Assets.Path("texts");

    /// <summary>The codes of all languages that have texts.</summary>
    public static string[] Languages =>
        new DirectoryInfo(Folder) is { Exists: true } texts
            ? [.. texts.GetDirectories().Select(static language => language.Name).Order()]
            : [];

    /// <summary>The code of the current language.</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            InvalidateTranslation();
            LanguageChanged?.Invoke();
        }
    } = English;

    /// <summary>Sorts names as the current language does.</summary>
    public static StringComparer Alphabetical =>
        StringComparer.Create(CultureInfo.GetCultureInfo(Language), ignoreCase: true);

    public static void Add(IParameterSource source)
    {
        sources.Add(source);
        InvalidateTranslation();
    }

    public static void Remove(IParameterSource source)
    {
        sources.Remove(source);
        InvalidateTranslation();
    }

    /// <summary>Returns every term that has a text in this language.</summary>
    public static IReadOnlyCollection<string> All(string language) => Table(language).Keys;

    /// <summary>
    /// Whether the term has a text. Of several terms joined with "|", each must have one.
    /// </summary>
    public static bool Has(string term) => Find(term) != null;

    /// <summary>
    /// Returns a term's text without filling in parameters, or null. Terms joined with "|" give
    /// their texts concatenated.
    /// </summary>
    public static string? Find(string term, string? language = null)
    {
        language ??= languageOverride ?? Language;
        string? text = Entry(term, language);
        if (text is ['{', '[', .. var same, ']', '}'] && Entry(same, language) is { } other)
            return other;
        if (text != null || !term.Contains('|'))
            return text;
        var parts = term.Split('|').Select(part => Entry(part, language)).ToArray();
        return parts.Contains(null) ? null : string.Concat(parts);
    }

    /// <summary>
    /// Returns a term's text with its parameters filled in, first from the root and its ancestors,
    /// then from the global sources. Unknown parameters are left as they are.
    /// </summary>
    public static string Translate(string term, Node? root = null, string? language = null)
    {
        string? outer = languageOverride;
        languageOverride = language ?? outer;
        try
        {
            if (Find(term) is { } text)
                return Fill(text, root);
            if (missing.Add((languageOverride ?? Language, term)))
                Log.Warning($"No text for the term {term}");
            return "";
        }
        finally
        {
            languageOverride = outer;
        }
    }

    /// <summary>Fills in the parameters of a text.</summary>
    public static string Fill(string text, Node? root = null) => Fill(text, root, []);

    /// <summary>
    /// Marks the translations of all labels on this node and its descendants as stale.
    /// </summary>
    internal static void InvalidateTranslation(Node node)
    {
        foreach (var label in node.All<Label>())
            label.InvalidateTranslation();
    }

    static void InvalidateTranslation()
    {
        foreach (var scene in Loop.Scenes)
            InvalidateTranslation(scene);
    }

    /// <summary>
    /// A parameter's value may contain other parameters, but is not expanded within itself.
    /// </summary>
    static string Fill(string text, Node? root, string[] outer)
    {
        text = OptionalPart.Replace(
            text,
            part =>
                Parameter.Matches(part.Value).Any(it => ValueOf(it.Groups[1].Value, root) == "")
                    ? ""
                    : part.Groups[1].Value
        );
        int open = text.IndexOf("{[", StringComparison.Ordinal);
        if (open < 0)
            return text;
        var filled = new StringBuilder();
        int done = 0;
        for (; open >= 0; open = text.IndexOf("{[", done, StringComparison.Ordinal))
        {
            int close = text.IndexOf("]}", open, StringComparison.Ordinal);
            if (close < 0)
                break;
            string name = text[(open + 2)..close];
            string? value = outer.Contains(name) ? null : ValueOf(name, root);
            filled.Append(text, done, open - done);
            done = close + 2;
            if (value != null)
                filled.Append(Fill(value, root, [.. outer, name]));
            else
                filled.Append(text, open, done - open);
        }
        return filled.Append(text, done, text.Length - done).ToString();
    }

    [GeneratedRegex(@"\{\?(.*?)\?\}")]
    private static partial Regex OptionalPart { get; }

    [GeneratedRegex(@"\{\[(.*?)\]\}")]
    private static partial Regex Parameter { get; }

    static string? ValueOf(string name, Node? root)
    {
        for (var node = root; node != null; node = node.Parent)
            if (node.Get<TextParameters>()?.Find(name) is { } own)
                return own;
        foreach (var source in sources)
            if (source.GetParameterValue(name) is { } value)
                return value;
        return null;
    }

    static string? Entry(string term, string language)
    {
        if (Table(language).TryGetValue(term, out string? text) || language == English)
            return text;
        if (Table(English).TryGetValue(term, out text) && missing.Add((language, term)))
            Log.Warning($"The term {term} has no text in {language}; English takes its place");
        return text;
    }

    static Dictionary<string, string> Table(string language)
    {
        if (tables.TryGetValue(language, out var table))
            return table;
        tables[language] = table = [];
        string folder = Path.Combine(Folder, language);
        if (!Directory.Exists(folder))
            Log.Error($"There are no texts for the language {language}");
        else
            foreach (
                string file in Directory
                    .EnumerateFiles(folder, "*.json", SearchOption.AllDirectories)
                    .Order()
            )
                Read(file, table);
        return table;
    }

    /// <summary>Logs broken entries and keeps the rest of the file.</summary>
    static void Read(string file, Dictionary<string, string> table)
    {
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            foreach (var entry in json.RootElement.EnumerateObject())
                if (entry.Value.ValueKind != JsonValueKind.String)
                    Log.Error($"{file}: {entry.Name} is not a text");
                else if (!table.TryAdd(entry.Name, entry.Value.GetString()!))
                    Log.Error($"{file}: {entry.Name} has a text already");
        }
        catch (Exception error)
            when (error is JsonException or IOException or InvalidOperationException)
        {
            Assets.ReportBroken(file, error.Message);
        }
    }
}
