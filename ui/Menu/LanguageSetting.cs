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
        string saved = SettingSaveClass.Instance?.languageCode ?? "",
            chosen = saved == "" ? Desktop.Locale.Split('-')[0] : saved;
        Log.Info((saved == "" ? "Precise locale code 1: " : "saved code: ") + chosen);
        if (languageSetting.Any(it => it.languageCode == chosen))
            Terms.Language = chosen;
        Log.Info("최초 언어 code:" + Terms.Language);
    }

    public static void Choose(LanguageInfo language)
    {
        Terms.Language = language.languageCode;
        SettingSaveClass.Instance?.languageCode = language.languageCode;
        SettingSaveClass.Save();
    }
}
