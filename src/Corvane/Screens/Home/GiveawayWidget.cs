using System.Collections;
using Corvane.Backend;
using Corvane.Data.Rewards;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Leads to the gift of the day, or to a driver who comes as a gift, and tells when it is there.</summary>
public sealed class GiveawayWidget : Component
{
    private readonly FreeGiftType m_gift = FreeGiftType.DailyFreeGift;
    private readonly RemainingTime m_time = new();

    /// <summary>The driver who is to come, if that is the gift.</summary>
    public Bindable<Sprite?> DriverFace { get; } = new();

    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    /// <summary>How long until the gift can be taken.</summary>
    public Bindable<string> CurrentRewardTime { get; } = new("");

    public void Action_ShowGiveaway() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway, new GiveawayDialogParameters(m_gift));

    protected override void OnEnable() => StartRoutine(Look());

    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            RewardScheduleDefinition? gift = AppFlow.Offline || !FreeGiftManager.IsFreeGiftAvailable(m_gift) ? null : FreeGiftManager.GetCurrentGift(m_gift);
            DriverFace.Value = FreeGiftManager.GetDriver(gift) is not 0 and var driver ? DriverPortraits.GetFace(driver) : null;
            IsAvailable.Value = gift is not null;
            CanCurrentRewardBeCollected.Value = FreeGiftManager.IsFreeGiftCollectable(m_gift);
            CurrentRewardTime.Value = gift is null || CanCurrentRewardBeCollected ? "" : m_time.Write(FreeGiftManager.GetCollectionTime(m_gift) - ServerTime.CurrentTime);
            yield return wait;
        }
    }
}
