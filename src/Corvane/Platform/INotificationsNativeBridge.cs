namespace Corvane.Platform;

/// <summary>The desktop, which tells the player something while the game is away.</summary>
public interface INotificationsNativeBridge
{
    /// <summary>Whether the desktop shows anything at all. Some systems ask the player when this is first asked.</summary>
    bool IsPermissionGranted { get; }

    /// <summary>Takes all that is to be told from now on, in place of what was planned before; nothing when the game is back.</summary>
    void Plan(IReadOnlyList<PlannedNotice> notices);
}
