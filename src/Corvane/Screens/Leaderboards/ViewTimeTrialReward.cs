using Corvane.Backend.Player;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Roster;
using Corvane.Screens.Rewards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>What somebody gets for taking part in the time trial of the week, whatever the place: a driver, or something else for those who have that one.</summary>
public sealed class ViewTimeTrialReward : Component
{
    private readonly ViewReward m_reward = null!;

    /// <summary>There is such a reward this week.</summary>
    public Bindable<bool> ShowReward { get; } = new();

    public Bindable<bool> RewardCollected { get; } = new();

    public void Show(LeaderboardProvider boards)
    {
        AppleLeaderboardParticipationRewardInfo? offer = boards.TryGetMetadata(LeaderboardIdentifier.TimeTrial, out AppleLeaderboardGetMetadataResult? week) ? week.ParticipationReward : null;
        StoreBundles claimed = boards.TryGetPlayerData(LeaderboardIdentifier.TimeTrial, out AppleLeaderboardGetPlayerDataResult? data) ? data.ParticipationRewardIdClaimed : 0;
        StoreBundles shown = offer is null ? 0 : (claimed != 0 && claimed == offer.Bundle) || IsWanted(offer.Bundle) ? offer.Bundle : offer.BundleFallback;
        ShowReward.Value = StoreBundleDefinition.Get(shown) is not null;
        RewardCollected.Value = ShowReward && claimed == shown;
        if (ShowReward)
        {
            m_reward.Show(shown);
        }
    }

    private static bool IsWanted(StoreBundles bundle) =>
        StoreManager.TryGetCharacterTypeFromStoreBundleDefinition(StoreBundleDefinition.Get(bundle), out Characters driver) && CharactersManager.GetCharacterState(driver).IsLocked;
}
