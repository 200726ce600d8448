using Engine;

/// <summary>The runtime looks for a class of this name and calls it before the program begins.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        // ./play also starts the tools that build the game
        if (File.Exists(Path.Combine(AppContext.BaseDirectory, "Corvane.dll")))
        {
            new Thread(Join) { IsBackground = true }.Start();
        }
    }

    /// <summary>Waits for the game's first frames and goes on within them.</summary>
    private static void Join()
    {
        while (GameHost.Current?.Persistent is null)                         // before, the game still forgets what it is to do
        {
            Thread.Sleep(100);
        }
        Dispatcher.AddTask(static () => GameHost.Current!.Persistent.AddComponent<MeasuredGame>());
    }
}
