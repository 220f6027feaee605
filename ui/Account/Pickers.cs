using System.Globalization;

namespace MorvellanUI;

/// <summary>Lists the languages. A choice takes effect at once and is saved.</summary>
public sealed class LanguageDropdown : PaperDropDown
{
    static LanguageInfo[] Languages => LanguageSetting.languageSetting;

    public LanguageDropdown()
    {
        Options = [.. Languages.Select(language => new Option("") { Text = language.displayText })];
        Changed += OnLanguageChanged;
    }

    /// <summary>Does nothing for a language that is not offered.</summary>
    public void SelectItemByLanguageCode(string code, bool silent)
    {
        int index = Array.FindIndex(Languages, language => language.languageCode == code);
        if (index >= 0 && silent)
            SetQuietly(index);
        else if (index >= 0)
            Value = index;
    }

    public static void OnLanguageChanged(int index) => LanguageSetting.Choose(Languages[index]);

    protected override void OnEnable()
    {
        base.OnEnable();
        SelectItemByLanguageCode(Terms.Language, silent: true);
    }
}

/// <summary>Lists all countries with their flags, sorted by name in the current language.</summary>
public sealed class CountrySelector : PaperDropDown
{
    string[] codes = [];
    string chosen = "";

    public CountrySelector() =>
        Changed += index => onCountrySelected?.Invoke(chosen = codes[index]);

    public event Action<string>? onCountrySelected;

    public string country
    {
        get => chosen;
        set => SetCountry(value, notify: true);
    }

    public void Init()
    {
        codes = [.. Countries.Sorted()];
        Options =
        [
            .. codes.Select(code => new Option(Countries.TermOf(code), Countries.GetFlag(code))),
        ];
        SetCountry(chosen, notify: false);
    }

    /// <summary>An unknown code leaves the selection as it is.</summary>
    public void SetCountry(string code, bool notify)
    {
        chosen = code;
        int index = Array.IndexOf(codes, code);
        if (index >= 0 && notify)
            Value = index;
        else if (index >= 0)
            SetQuietly(index);
    }
}

/// <summary>Lists the service regions. A choice switches the server and is saved.</summary>
public sealed class RegionDropdown : PaperDropDown
{
    public RegionDropdown()
    {
        Changed += OnRegionChanged;
        ListRegions();
    }

    public event Action? OnRegionChangeCompleted;

    static List<KeyValuePair<EServiceCountries, RegionSetting.RegionInfo>> Offered =>
        [
            .. FirebaseApp.regionSettingMap.Where(region =>
                region.Value.enabled && region.Key != EServiceCountries.KR_TEST
            ),
        ];

    /// <summary>Selects the saved region, or else the device's if it is offered.</summary>
    public void InitByDeviceRegion()
    {
        string code = SettingSaveClass.Instance?.regionCode is { Length: > 0 } saved
            ? saved
            : RegionInfo.CurrentRegion.TwoLetterISORegionName;
        if (Offered.Find(region => region.Value.regionCode == code) is (var country, not null))
            SelectItemByCountryEnum(country, silent: false);
    }

    /// <summary>
    /// Does nothing for a region that is not offered. Unless silent, the region is switched to even
    /// if it is selected already.
    /// </summary>
    public void SelectItemByCountryEnum(EServiceCountries country, bool silent)
    {
        int index = Offered.FindIndex(region => region.Key == country);
        if (index < 0)
            return;
        if (silent)
            SetQuietly(index);
        else if (index == Value)
            OnRegionChanged(index);
        else
            Value = index;
    }

    /// <summary>Does nothing if several regions have the code.</summary>
    public void SelectItemByRegionCode(string code, bool silent)
    {
        if (Offered.FindAll(region => region.Value.regionCode == code) is [var (country, _)])
            SelectItemByCountryEnum(country, silent);
    }

    public void OnRegionChanged(int index)
    {
        Choose(Offered[index].Key);
        OnRegionChangeCompleted?.Invoke();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListRegions();
    }

    void ListRegions()
    {
        Options =
        [
            .. Offered.Select(region => new Option(
                region.Value.localizationTerm,
                Countries.GetFlag(region.Value.image)
            )),
        ];
        SelectItemByCountryEnum(FirebaseApp.serverCountry, silent: true);
    }

    static void Choose(EServiceCountries country)
    {
        // An account belongs to one region.
        if (country != FirebaseApp.serverCountry)
            AccountState.Reset();
        FirebaseApp.SetFirebaseProject(country);
        if (SettingSaveClass.Instance is not { } settings)
            return;
        settings.regionCode = FirebaseApp.regionSettingMap[country].regionCode;
        SettingSaveClass.Save();
    }
}
