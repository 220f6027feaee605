namespace MorvellanUI;

/// <summary>
/// A supported language: its code, which names the folder of its texts, and its native name.
/// </summary>
public sealed record LanguageInfo(string languageCode, string displayText);

public static class LanguageSetting
{
    public static readonly LanguageInfo[] languageSetting =
    [
        new("en", "English"),
        new("ko", "한국어"),
    ];

    public static int Current =>
        Array.FindIndex(languageSetting, static it => it.languageCode == Terms.Language);

    /// <summary>Selects the saved language, or else the system's if it is supported.</summary>
    public static void Init()
    {
        string chosen = SettingSaveClass.Instance?.languageCode is { Length: > 0 } code
            ? code
            : Desktop.Locale.Split('-')[0];
        if (languageSetting.Any(it => it.languageCode == chosen))
            Terms.Language = chosen;
    }

    public static void Choose(LanguageInfo language)
    {
        Terms.Language = language.languageCode;
        SettingSaveClass.Instance?.languageCode = language.languageCode;
        SettingSaveClass.Save();
    }
}
