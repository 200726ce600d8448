using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Leaderboards;

/// <summary>What some places of a board bring; white for the player's own place.</summary>
public sealed class ViewLeaderboardReward : ViewBase<LeaderboardRewardParameters>
{
    private static readonly Colour s_ink = Colour.Parse("#0C2C36"), s_quiet = Colour.Parse("#A9C8CF");

    private readonly ViewReward m_reward = null!;

    public Bindable<string> Places { get; } = new("");

    public Bindable<bool> IsOwn { get; } = new();

    public Bindable<Colour> NameColour { get; } = new(Colour.White);

    public Bindable<Colour> PlacesColour { get; } = new(s_quiet);

    protected override void OnSetup(LeaderboardRewardParameters parameters)
    {
        m_reward.Show(parameters.Bundle);
        (Places.Value, IsOwn.Value) = (parameters.Places, parameters.IsOwn);
        (NameColour.Value, PlacesColour.Value) = parameters.IsOwn ? (s_ink, s_ink) : (Colour.White, s_quiet);
    }
}
