using System.Collections;
using System.Globalization;
using Corvane.Backend;
using Corvane.Data.Rewards;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The gift of the day, which is taken here, or a driver who comes as a gift; and when there is one.</summary>
public sealed class GiveawayWidget : Component
{
    private readonly FreeGiftType m_gift = FreeGiftType.DailyFreeGift;

    /// <summary>Shows the gift itself; none where it is a driver.</summary>
    private readonly ViewReward? m_rewardView;
    private readonly RemainingTime m_time = new();
    private StoreBundles m_shown;
    private bool m_isCollecting;

    /// <summary>The driver who is to come, if that is the gift.</summary>
    public Bindable<Sprite?> DriverFace { get; } = new();

    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    /// <summary>How long until the gift can be taken.</summary>
    public Bindable<string> CurrentRewardTime { get; } = new("");

    /// <summary>Takes the gift of the day, if it is there. What is to come has a page of its own, and so has a driver.</summary>
    public void Action_ShowGiveaway()
    {
        if (m_gift != FreeGiftType.DailyFreeGift || !FreeGiftManager.IsFreeGiftCollectable(m_gift))
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway, new GiveawayDialogParameters(m_gift));
        }
        else if (!m_isCollecting)
        {
            m_isCollecting = true;
            GiftOpening.Collect(m_gift, Transform, _ => m_isCollecting = false);
        }
    }

    /// <summary>A driver is counted down in hours, minutes and seconds.</summary>
    internal static string CountDown(TimeSpan left) => string.Create(CultureInfo.InvariantCulture, $"{(int)left.TotalHours:00}:{left:mm\\:ss}");

    protected override void OnEnable() => StartRoutine(Look());

    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            RewardScheduleDefinition? gift = AppFlow.Offline || !FreeGiftManager.IsFreeGiftAvailable(m_gift) ? null : FreeGiftManager.GetCurrentGift(m_gift);
            DriverFace.Value = FreeGiftManager.GetDriver(gift) is not 0 and var driver ? DriverPortraits.GetFace(driver) : null;
            if (m_rewardView.OrNull() is { } view && gift is not null && gift.Reward != m_shown)
            {
                m_shown = gift.Reward;
                view.Show(gift.Reward);
            }
            IsAvailable.Value = gift is not null;
            CanCurrentRewardBeCollected.Value = FreeGiftManager.IsFreeGiftCollectable(m_gift);
            TimeSpan left = FreeGiftManager.GetCollectionTime(m_gift) - ServerTime.CurrentTime;
            CurrentRewardTime.Value = gift is null || CanCurrentRewardBeCollected ? "" : m_gift == FreeGiftType.Giveaway ? CountDown(left) : m_time.Write(left);
            yield return wait;
        }
    }
}
