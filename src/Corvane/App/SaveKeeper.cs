namespace Corvane.App;

/// <summary>Keeps what the player has set and won on this device: writes it when the game ends or loses the window.</summary>
public sealed class SaveKeeper : Component
{
    private const string FileName = "Primary";

    /// <summary>The key that existing saves are written with.</summary>
    public static string Key { get; set; } = "Qv7pLx2wK9rB3nZ";

    /// <summary>Opens the save of this device. Tests that need none leave this out and start with the defaults.</summary>
    public static void Open()
    {
        ProcessManager.RegisterSystem(new QXPropertyStore(Key, 0, FileName), canReplace: true);
        QXPropertyStore.Load();
    }

    protected override void OnApplicationFocus(bool focused)
    {
        if (!focused)
        {
            QXPropertyStore.SaveImmediate();
        }
    }

    protected override void OnApplicationQuit() => QXPropertyStore.SaveImmediate();
}
