using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Screens.Chests;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Takes a gift and lets it be seen: boxes and drivers have a page for that, coins fly to their counter.</summary>
internal static class GiftOpening
{
    /// <summary>When the first coins arrive at their counter.</summary>
    private const float SecondsUntilCoinsCount = 0.8f;

    /// <param name="type">Whose turn it is.</param>
    /// <param name="place">Where the gift lies.</param>
    /// <param name="answered">Hears whether the player has it now.</param>
    public static void Collect(FreeGiftType type, Transform place, Action<bool> answered)
    {
        RewardScheduleDefinition? gift = FreeGiftManager.GetCurrentGift(type);
        if (StoreBundleDefinition.Get(gift?.Reward ?? 0) is { Chest: not 0 } || FreeGiftManager.GetDriver(gift) != 0)
        {
            BundleOpeningPage.Show(callback => FreeGiftManager.CollectGift(type, content =>
            {
                answered(content is not null);
                callback(content);
            }));
            return;
        }
        ResourceManager.FreezeAllResources(ResourceManager.DefaultFreezeTimeSec);
        FreeGiftManager.CollectGift(type, content =>
        {
            if (content is not null && place.OrNull() is { SceneObject.ActiveInHierarchy: true })
            {
                ResourceManager.FreezeAllResources(SecondsUntilCoinsCount);
                MovingParticleManager.Instance.OrNull()?.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, place);
            }
            else
            {
                ResourceManager.UnfreezeAllResources();
            }
            answered(content is not null);
        });
    }
}
