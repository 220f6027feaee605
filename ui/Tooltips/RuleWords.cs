using System.Text.RegularExpressions;

namespace MorvellanUI;

/// <summary>The words with a special sense in rules, each of which has a tip of its own.</summary>
static partial class RuleWords
{
    const string Piercing = "관통",
        PiercingDamage = "{[T:Common/#shield_ignoring_damage]}",
        Once = "Once",
        Lasting = "Lasting",
        Snack = "SnackCard";

    /// <summary>
    /// The beginnings of the words that call for each tip stand in a term of its keyword, as regular
    /// expressions separated by commas.
    /// </summary>
    static readonly string[] keywords =
    [
        Piercing,
        "Hit",
        "FixedDamage",
        "Heat",
        "Trigger",
        "Torn",
        "Blotted",
        "StrongOrb",
        "MistTouched",
        "EarlierCasts",
    ];

    /// <summary>The keywords that explain the words of a rule's text.</summary>
    public static IEnumerable<string> In(string term)
    {
        if (Terms.Find(term) is not { } text)
            yield break;
        // Piercing damage is written as a parameter, and the names of buffs have tips of their own.
        text = text.Replace(PiercingDamage, Terms.Translate("Common/#shield_ignoring_damage"));
        text = Parameter.Replace(text, "");
        foreach (string keyword in keywords)
        {
            string words = Terms.Find($"Keyword/{keyword}_Words") ?? "";
            if (words.Split(", ").Any(word => Regex.IsMatch(text, $@"(?<!\p{{L}})(?i:{word})")))
                yield return keyword;
        }
    }

    /// <summary>The buffs that a rule's text names although its entry does not list them.</summary>
    public static IEnumerable<EBuff> BuffsIn(string term)
    {
        foreach (Match name in BuffName.Matches(Terms.Find(term) ?? ""))
            if (Enum.TryParse(name.Groups[1].Value, out EBuff buff))
                yield return buff;
    }

    /// <summary>Those of a spell's text, and what its ribbon says.</summary>
    public static IEnumerable<string> Of(SSpellInfo spell)
    {
        if (spell.SnackId != ESnack.None)
            yield return Snack;
        if (spell.cooltime < 0)
            yield return spell.type == ESpellType.Passive ? Lasting : Once;
        foreach (string keyword in In(spell.GetLocalizedDescTerm()))
            yield return keyword;
    }

    [GeneratedRegex(@"\{\[.*?\]\}")]
    private static partial Regex Parameter { get; }

    [GeneratedRegex(@"T:Buff/#Buff_(\w+)_Name")]
    private static partial Regex BuffName { get; }
}
