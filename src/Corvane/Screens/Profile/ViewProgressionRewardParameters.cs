using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <param name="reward">The long way to rewards.</param>
/// <param name="tier">The stage of it, from 0.</param>
/// <param name="progress">How far the player has come.</param>
public sealed class ViewProgressionRewardParameters(ProgressionReward reward, int tier, int progress) : ViewParameters
{
    public ProgressionReward ProgressionReward => reward;

    public int Tier => tier;

    public int Progress => progress;
}
