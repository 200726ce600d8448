/*
 * Keeps QXEngineCore apart from the system it runs on: its static methods forward here, and its
 * Awake hands the owner to Initialise.
 */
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

    /// <summary>
    /// The safe area's Y counts up from the bottom, so the top inset is what lies above Max.Y:
    /// height 1000 and Max.Y 960.5 give 1000 - 960 = 40.
    /// </summary>
    int GetTopSafeAreaInsetInPixels() => Screen.Height - (int)Screen.SafeArea.Max.Y;
}
