namespace Corvane.Screens.App;

/// <summary>Has the counters of coins and prisms shown as long as its page is.</summary>
public sealed class PlayerStatsBarActivator : Component
{
    private static int s_pages;

    /// <summary>A page that is shown wants the counters.</summary>
    public static bool IsWanted => s_pages > 0;

    protected override void OnEnable() => s_pages++;

    protected override void OnDisable() => s_pages--;
}
