namespace Quillon;

/// <summary>Would tell when an editor ends a play; the game itself never does.</summary>
public sealed class EditorStateNotifier : DataAssetWithReset
{
    private const string ExitPlayModeID = "ExitPlayModeID";

    public static void Register(Action callback, string id = ExitPlayModeID) { }

    public static void Unregister(Action callback, string id = ExitPlayModeID) { }
}
