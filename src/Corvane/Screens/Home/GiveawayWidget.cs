using System.Collections;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Leads to the gift of the day, and tells when it is there.</summary>
public sealed class GiveawayWidget : Component
{
    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    public void Action_ShowGiveaway() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway);

    protected override void OnEnable() => StartRoutine(Look());

    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            IsAvailable.Value = !AppFlow.Offline && FreeGiftManager.IsFreeGiftAvailable(FreeGiftType.DailyFreeGift);
            CanCurrentRewardBeCollected.Value = FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift);
            yield return wait;
        }
    }
}
