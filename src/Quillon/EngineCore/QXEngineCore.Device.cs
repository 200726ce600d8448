namespace Quillon;

/// <summary>What device this is.</summary>
public partial class QXEngineCore
{
    private static readonly IQXEngineCoreNativeBridge s_engineCoreNativeBridge = new QXEngineCoreNativeBridge();
    private static readonly IQXTrackingAuthorisationNativeBridge s_trackingAuthorisationNativeBridge = new QXTrackingAuthorisationNativeBridgeStub();

    /// <summary>The language and the country, as in "en-GB_GB".</summary>
    public static string GetDeviceLocale() => $"{GetDeviceLanguageCode()}_{GetDeviceISO2CountryCode()}";

    /// <summary>The locale as the system writes it, such as "en_GB".</summary>
    public static string GetDeviceRawLocale() => s_engineCoreNativeBridge.GetDeviceRawLocale();

    /// <summary>The language of the player's system, such as "en-GB".</summary>
    public static string GetDeviceLanguageCode() => s_engineCoreNativeBridge.GetDeviceLanguageCode();

    /// <summary>The country of the player's system in two letters.</summary>
    public static string GetDeviceISO2CountryCode() => s_engineCoreNativeBridge.GetDeviceISO2CountryCode();

    public static string GetDeviceOS() => s_engineCoreNativeBridge.GetDeviceOS();

    /// <summary>What tells this device from others; empty where the system has no such thing.</summary>
    public static string GetDeviceID() => s_engineCoreNativeBridge.GetDeviceID();

    public static int GetClientCode(out uint clientCode) => s_engineCoreNativeBridge.GetClientCode(out clientCode);

    public static int GetScreenUnusableHeaderHeightInPixels() => s_engineCoreNativeBridge.GetScreenUnusableHeaderHeightInPixels();

    public static int GetScreenUnusableFooterHeightInPixels() => s_engineCoreNativeBridge.GetScreenUnusableFooterHeightInPixels();

    public static int GetPixelsFromNativeUnitDistance(float distance) => s_engineCoreNativeBridge.GetPixelsFromNativeUnitDistance(distance);

    public static int GetBottomSafeAreaInsetInPixels() => s_engineCoreNativeBridge.GetBottomSafeAreaInsetInPixels();

    public static int GetTopSafeAreaInsetInPixels() => s_engineCoreNativeBridge.GetTopSafeAreaInsetInPixels();

    public static bool DoesThisDeviceHaveANotch() => s_engineCoreNativeBridge.DoesThisDeviceHaveANotch();

    /// <summary>Whether something covers an edge of the picture.</summary>
    public static bool DoesThisDeviceHaveASafeArea() =>
        DoesThisDeviceHaveATopNotch() || DoesThisDeviceHaveABottomNotch() || DoesThisDeviceHaveALeftNotch() || DoesThisDeviceHaveARightNotch();

    public static bool DoesThisDeviceHaveATopNotch() => Screen.SafeArea.Max.Y < Screen.Height;

    public static bool DoesThisDeviceHaveABottomNotch() => Screen.SafeArea.Y > 0;

    public static bool DoesThisDeviceHaveALeftNotch() => Screen.SafeArea.X > 0;

    public static bool DoesThisDeviceHaveARightNotch() => Screen.SafeArea.Max.X < Screen.Width;

    public static void LogToDeviceConsole(string message) => s_engineCoreNativeBridge.LogToDeviceConsole(message);

    public static bool CanDeviceRequestTrackingAuthorisation() => s_trackingAuthorisationNativeBridge.CanDeviceRequestTrackingAuthorisation();

    /// <summary>Has the system ask the player; the answer comes to the handlers.</summary>
    public static void RequestTrackingAuthorisation() => s_trackingAuthorisationNativeBridge.RequestTrackingAuthorisation();

    public static int RequestTrackingAuthorisationStatus() => s_trackingAuthorisationNativeBridge.RequestTrackingAuthorisationStatus();
}
