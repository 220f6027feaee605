namespace MorvellanCore;

/// <summary>
/// The service regions. Declared in core because <c>GetDefaultCountry</c> needs them.
/// </summary>
public enum EServiceCountries
{
    KR_TEST,
    KR,
    TH,
    JP,
    TW,
    US,
    UK,
    DE,
    FR,
    ES,
    AU,
}

public partial class RegionSetting
{
    public partial class RegionInfo
    {
        public static EServiceCountries ConvertStringToServiceCountry(string? str)
        {
            var name = (str ?? "").ToUpperInvariant();
            if (name == "GB")
                name = "UK";
            return Enum.GetValues<EServiceCountries>()
                .FirstOrDefault(country => country.ToString() == name);
        }
    }
}
