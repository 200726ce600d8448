namespace Corvane.Screens.App;

/// <summary>Has the counters of coins and prisms shown as long as its page is.</summary>
public sealed class PlayerStatsBarActivator : Component
{
    private static int s_pages, s_covers;

    /// <summary>The page needs their place, whatever the one below it wants.</summary>
    private readonly bool m_keepsAway;

    /// <summary>A page that is shown wants the counters.</summary>
    public static bool IsWanted => s_pages > 0 && s_covers == 0;

    protected override void OnEnable() => Count(1);

    protected override void OnDisable() => Count(-1);

    private void Count(int change) => _ = m_keepsAway ? s_covers += change : s_pages += change;
}
