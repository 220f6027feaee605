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

public sealed class RegionSetting
{
    public sealed class RegionSettingMap : Dictionary<EServiceCountries, RegionInfo>;

    public RegionSettingMap regionSetting = [];

    public sealed class RegionInfo
    {
        /// <summary>Whether the region picker offers the region.</summary>
        public bool enabled;
        public string regionCode = "";
        public string serverId = "";
        public string localizationTerm = "";

        /// <summary>The code of the country whose flag stands for the region.</summary>
        public string image = "";
        public string fbProjectId = "";

        /// <summary>"embedded:" for the server inside the game, or the address of a host.</summary>
        public string fbDatabaseUrl = "";

        public EServiceCountries GetServiceCountry() => ConvertStringToServiceCountry(regionCode);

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
