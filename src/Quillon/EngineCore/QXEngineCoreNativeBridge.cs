using System.Globalization;

namespace Quillon;

/// <summary>Answers for a desktop: language and country are those of the system, and a window has no notch.</summary>
public sealed class QXEngineCoreNativeBridge : IQXEngineCoreNativeBridge
{
    private const string UsualLanguage = "en-US";
    private const string UsualCountry = "US";

    public void Initialise(QXEngineCore componentOwner) { }

    public string GetDeviceOS() => Environment.OSVersion.VersionString;

    public string GetDeviceID() => "";

    public string GetDeviceRawLocale() => GetDeviceLanguageCode().Replace('-', '_');

    public string GetDeviceLanguageCode() => Application.SystemLanguage.Length == 0 ? UsualLanguage : Application.SystemLanguage;

    public string GetDeviceISO2CountryCode()
    {
        string culture = CultureInfo.CreateSpecificCulture(GetDeviceLanguageCode()).Name;
        string region = culture.Contains('-', StringComparison.Ordinal) ? new RegionInfo(culture).TwoLetterISORegionName : UsualCountry;
        return region.Length == 2 ? region : UsualCountry;        // a language of a whole continent, or of no country, has a number
    }

    public int GetClientCode(out uint clientCode)
    {
        clientCode = 0;
        return 1;
    }

    public int GetScreenUnusableHeaderHeightInPixels() => 0;

    public int GetScreenUnusableFooterHeightInPixels() => 0;

    public bool DoesThisDeviceHaveANotch() => false;

    public void LogToDeviceConsole(string message) { }

    public int GetPixelsFromNativeUnitDistance(float distance) => (int)distance;
}
