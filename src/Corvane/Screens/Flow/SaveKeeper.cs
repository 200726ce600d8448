using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Platform;

namespace Corvane.Screens.Flow;

/// <summary>Keeps what the player has set and won on this device: writes it when the game ends or loses the window.</summary>
public sealed class SaveKeeper : Component
{
    private const string FileName = "Primary";

    private static QXPropertyStore? s_store;

    /// <summary>The key that existing saves are written with.</summary>
    public static string Key { get; set; } = "Qv7pLx2wK9rB3nZ";

    /// <summary>Opens the save of this device. Tests that need none leave this out and start with the defaults.</summary>
    public static void Open()
    {
        s_store = new QXPropertyStore(Key, 0, FileName);
        ProcessManager.RegisterSystem(s_store, canReplace: true);
        DataStore.Initialise();
        AppState.Initialise();
        QXPropertyStore.Load();
        PlayerStateFile.Open();
        QXCrashReport.Instance?.Open(Path.Combine(Paths.Writable, "crash"));
        QXEngineCore.Instance?.CustomKeyString("Version", MasterManifest.VersionNumber);
    }

    protected override void Awake() => SafeFile.OnFailed += TellOnce;

    protected override void OnApplicationFocus(bool focused)
    {
        if (!focused)
        {
            QXPropertyStore.SaveImmediate();
        }
    }

    protected override void OnApplicationQuit() => QXPropertyStore.SaveImmediate();

    protected override void OnDestroy()
    {
        SafeFile.OnFailed -= TellOnce;
        AppState.Shutdown();
        DataStore.Shutdown();
        PlayerStateFile.Close();
        s_store?.Shutdown();
        s_store = null;
    }

    /// <summary>The disk is full, or will not be written: one plays on, and should know. A server elsewhere still keeps what one wins.</summary>
    private void TellOnce()
    {
        SafeFile.OnFailed -= TellOnce;
        AppFlow.Instance.OrNull()?.TellAtHome(URLManager.IsServerElsewhere && !AppFlow.Offline ? "BODY_SETTINGS_NOT_KEPT" : "BODY_PROGRESS_NOT_KEPT");
    }
}
