/*
 * Holds small rules of the game: the colours of grades, which tiles are bosses, and the country a
 * player starts with. GetDefaultCountry prefers the system's country if asked to, and otherwise
 * derives one from the service region. The system's country is found only once GetAllCountries is
 * set; until then DeviceCountry is "".
 */
using System.Globalization;
using SkiaSharp;

namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    static readonly SKColor[] gradeColors =
    [
        ColourMath.Rgb(0xBCB09E),
        ColourMath.Rgb(0xB6D6E2),
        ColourMath.Rgb(0xB39BF3),
        ColourMath.Rgb(0xCD454E),
        ColourMath.Rgb(0xC1C119),
    ];

    /// <summary>
    /// Ranks 0 to 4 have a colour of their own.
    /// </summary>
    public static SKColor GetGradeColor(int rank) =>
        rank >= 0 && rank < gradeColors.Length ? gradeColors[rank] : SKColors.White;

    public static bool IsBoss(EMapTile tile) => tile is EMapTile.BOSS0 or EMapTile.BOSS1;

    public delegate string[] GetRegions();

    /// <summary>The country codes that the game knows, once start-up has read them.</summary>
    public static GetRegions? GetAllCountries;

    /// <summary>The country that the system names, or "" if it names none.</summary>
    public static string DeviceCountry =>
        RegionInfo.CurrentRegion.TwoLetterISORegionName.ToLowerInvariant() is var region
        && GetAllCountries?.Invoke().Contains(region) == true
            ? region
            : "";

    public static string GetDefaultCountry(bool useLocale, string? nation)
    {
        if (useLocale && DeviceCountry is { Length: > 0 } region)
            return region;
        // Regions are not all named like country codes, so two are mapped by hand. Null or an
        // unknown nation converts to the first enum value, KR_TEST, and thus ends as "kr".
        return RegionSetting.RegionInfo.ConvertStringToServiceCountry(nation) switch
        {
            EServiceCountries.KR_TEST => "kr",
            EServiceCountries.UK => "gb",
            var country => country.ToString().ToLowerInvariant(),
        };
    }

    public static void PrintNow(int index) =>
        MorvellanCoreUtil.LogError($"{index}:{WallClock.Now}");

    public static void ShowInAppReview() =>
        MorvellanCoreUtil.Log("No review asked for: there is no store on this device");
}
