using System.Collections;
using System.Globalization;
using Corvane.Backend;
using Corvane.Data.Rewards;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>A driver who comes as a gift, and when: from a day before on.</summary>
public sealed class GiveawayWidget : Component
{
    private const FreeGiftType Gift = FreeGiftType.Giveaway;

    private static readonly TimeSpan s_day = TimeSpan.FromDays(1);

    public Bindable<Sprite?> DriverFace { get; } = new();

    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    /// <summary>How long until the gift can be taken.</summary>
    public Bindable<string> CurrentRewardTime { get; } = new("");

    public void Action_ShowGiveaway() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway, new GiveawayDialogParameters(Gift));

    /// <summary>A driver is counted down in hours, minutes and seconds.</summary>
    internal static string CountDown(TimeSpan left) => string.Create(CultureInfo.InvariantCulture, $"{(int)left.TotalHours:00}:{left:mm\\:ss}");

    protected override void OnEnable() => StartRoutine(Look());

    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            TimeSpan left = FreeGiftManager.GetCollectionTime(Gift) - ServerTime.CurrentTime;
            RewardScheduleDefinition? gift = AppFlow.Offline || !FreeGiftManager.IsFreeGiftAvailable(Gift) || left > s_day ? null : FreeGiftManager.GetCurrentGift(Gift);
            DriverFace.Value = FreeGiftManager.GetDriver(gift) is not 0 and var driver ? DriverPortraits.GetFace(driver) : null;
            IsAvailable.Value = gift is not null;
            CanCurrentRewardBeCollected.Value = FreeGiftManager.IsFreeGiftCollectable(Gift);
            CurrentRewardTime.Value = gift is null || CanCurrentRewardBeCollected ? "" : CountDown(left);
            yield return wait;
        }
    }
}
