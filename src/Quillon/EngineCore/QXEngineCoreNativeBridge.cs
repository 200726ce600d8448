using System.Globalization;

namespace Quillon;

/// <summary>What only the system under the game knows about the device.</summary>
public interface IQXEngineCoreNativeBridge
{
    void Initialise(QXEngineCore componentOwner);

    string GetDeviceOS();

    string GetDeviceID();

    string GetDeviceRawLocale();

    string GetDeviceLanguageCode();

    string GetDeviceISO2CountryCode();

    int GetClientCode(out uint clientCode);

    int GetScreenUnusableHeaderHeightInPixels();

    int GetScreenUnusableFooterHeightInPixels();

    bool DoesThisDeviceHaveANotch();

    void LogToDeviceConsole(string message);

    int GetPixelsFromNativeUnitDistance(float distance);

    int GetBottomSafeAreaInsetInPixels() => (int)Screen.SafeArea.Y;

    int GetTopSafeAreaInsetInPixels() => Screen.Height - (int)Screen.SafeArea.Max.Y;
}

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

/// <summary>Asks the player, through the system, whether the game may follow what they do elsewhere.</summary>
public interface IQXTrackingAuthorisationNativeBridge
{
    bool CanDeviceRequestTrackingAuthorisation();

    void RequestTrackingAuthorisation();

    /// <summary>-1 when the system does not ask, 0 not decided, 1 restricted, 2 denied, 3 authorised.</summary>
    int RequestTrackingAuthorisationStatus();
}

/// <summary>Answers for systems that do not ask.</summary>
public sealed class QXTrackingAuthorisationNativeBridgeStub : IQXTrackingAuthorisationNativeBridge
{
    public bool CanDeviceRequestTrackingAuthorisation() => false;

    public void RequestTrackingAuthorisation() => QXOutput.LogError("This device does not support tracking authorisation requests");

    public int RequestTrackingAuthorisationStatus() => -1;
}
