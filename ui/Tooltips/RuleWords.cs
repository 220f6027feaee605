using System.Text.RegularExpressions;

namespace MorvellanUI;

/// <summary>The words with a special sense in rules, each of which has a tip of its own.</summary>
static partial class RuleWords
{
    const string Piercing = "관통",
        Once = "Once",
        Lasting = "Lasting";

    /// <summary>
    /// The beginnings of the words that call for each tip stand in a term of its keyword, separated
    /// by commas.
    /// </summary>
    static readonly string[] keywords = ["Hit", "FixedDamage", "Heat", "Torn", "Blotted"];

    /// <summary>The keywords that explain the words of a rule's text.</summary>
    public static IEnumerable<string> In(string term)
    {
        if (Terms.Find(term) is not { } text)
            yield break;
        if (text.Contains("shield_ignoring_damage") || text.Contains("관통공격"))
            yield return Piercing;
        text = Parameter.Replace(text, "");
        foreach (string keyword in keywords)
        {
            string words = Terms.Find($"Keyword/{keyword}_Words") ?? "";
            if (words.Split(", ").Any(word => Regex.IsMatch(text, $@"(?<!\p{{L}})(?i:{word})")))
                yield return keyword;
        }
    }

    /// <summary>Those of a spell's text, and what its ribbon says.</summary>
    public static IEnumerable<string> Of(SSpellInfo spell)
    {
        if (spell.cooltime < 0)
            yield return spell.type == ESpellType.Passive ? Lasting : Once;
        foreach (string keyword in In(spell.GetLocalizedDescTerm()))
            yield return keyword;
    }

    [GeneratedRegex(@"\{\[.*?\]\}")]
    private static partial Regex Parameter { get; }
}
