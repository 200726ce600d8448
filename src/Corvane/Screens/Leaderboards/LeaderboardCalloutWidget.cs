using Corvane.Data;
using Corvane.Meta.Leaderboards;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>Marks a way to the boards: while there are any, when a new week has begun, and when a reward waits.</summary>
public sealed class LeaderboardCalloutWidget : Component
{
    /// <summary>The boards that count here.</summary>
    private readonly LeaderboardIdentifier[] m_boards = Enum.GetValues<LeaderboardIdentifier>();
    private LeaderboardProvider? m_provider;

    public Bindable<bool> HasLeaderboard { get; } = new();

    public Bindable<bool> CanCollect { get; } = new();

    /// <summary>A reward is more important.</summary>
    public Bindable<bool> IsNew { get; } = new();

    protected override void OnEnable()
    {
        m_provider = ProcessManager.GetSystemSafe<LeaderboardProvider>();
        m_provider?.OnLeaderboardRefreshed += Refresh;
        Refresh(0);
    }

    protected override void OnDisable() => m_provider?.OnLeaderboardRefreshed -= Refresh;

    private void Refresh(LeaderboardIdentifier changed)
    {
        HasLeaderboard.Value = m_provider?.AreAnyLeaderboardsAvailable() == true && !GlobalSettingsManager.DisableLeaderboardsButton;
        CanCollect.Value = m_provider is { } rewarding && Array.Exists(m_boards, rewarding.IsRewardAvailable);
        IsNew.Value = !CanCollect && m_provider is { } provider && Array.Exists(m_boards, provider.IsFirstTimeLeaderboard);
    }
}
