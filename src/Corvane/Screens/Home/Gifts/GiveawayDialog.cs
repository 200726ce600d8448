using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Race.Presentation;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The gift of the day or a driver who comes as a gift, and the gift after it.</summary>
public sealed class GiveawayDialog : GuiPageContent
{
    private readonly Pop m_picture = null!;
    private FreeGiftType m_gift = FreeGiftType.DailyFreeGift;
    private int m_shownSeconds;
    private bool m_isCollecting;

    public Bindable<Sprite?> CurrentRewardSprite { get; } = new();

    public Bindable<string> CurrentRewardLabel { get; } = new("");

    public Bindable<string> CurrentRewardText { get; } = new("");

    public Bindable<Sprite?> NextRewardSprite { get; } = new();

    public Bindable<string> NextRewardLabel { get; } = new("");

    public Bindable<bool> HasNextReward { get; } = new();

    /// <summary>Drivers come as gifts, whose portraits stand on the lower edge of their frames.</summary>
    public Bindable<bool> AreDrivers { get; } = new();

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    /// <summary>"Today", or how long it takes.</summary>
    public Bindable<string> CurrentRewardTime { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_isCollecting = false;
        m_gift = (parameters as GiveawayDialogParameters)?.Gift ?? FreeGiftType.DailyFreeGift;
        Show();
    }

    /// <summary>The gift cannot be asked for again until the answer is there.</summary>
    public void Action_Collect()
    {
        m_isCollecting = true;
        GiftOpening.Collect(m_gift, hasWorked =>
        {
            m_isCollecting = false;
            if (hasWorked && m_picture.OrNull() is { SceneObject.ActiveInHierarchy: true } picture)
            {
                Show();
                picture.Play();
            }
        });
    }

    protected override void Update()
    {
        int seconds = (int)Math.Max(0, Math.Ceiling((FreeGiftManager.GetCollectionTime(m_gift) - ServerTime.CurrentTime).TotalSeconds));
        CanCurrentRewardBeCollected.Value = seconds == 0 && !m_isCollecting;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            CurrentRewardTime.Value = seconds == 0 ? StringTable.GetString("LABEL_GIFT_TODAY") : m_gift == FreeGiftType.Giveaway ? GiveawayWidget.CountDown(TimeSpan.FromSeconds(seconds)) : TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
            CurrentRewardText.Value = Describe(FreeGiftManager.GetCurrentGift(m_gift), isHere: seconds == 0);
        }
    }

    private static StoreBundleDefinition? GetBundle(RewardScheduleDefinition? step) => StoreBundleDefinition.Get(step?.Reward ?? 0);

    private static string Describe(RewardScheduleDefinition? gift, bool isHere) =>
        FreeGiftManager.GetDriver(gift) != 0 ? StringTable.GetString(isHere ? "LABEL_GIFT_DRIVER" : "LABEL_GIFT_DRIVER_LATER") : GetBundle(gift)?.Chest is null or 0 ? "" : StringTable.GetString("OFFER_BOX_TEXT");

    private static (Sprite? Picture, string Name) LookOf(RewardScheduleDefinition? gift)
    {
        StoreBundleDefinition? bundle = GetBundle(gift);
        if (FreeGiftManager.GetDriver(gift) is not 0 and var driver)
        {
            return (DriverPortraits.Get(driver), bundle!.Name);
        }
        int coins = bundle?.ResourceChanges.Changes.GetValueOrDefault(Tarvo.Enums.Resources.SoftCurrencyA) ?? 0;
        return (bundle?.ClosedContainerSprite, coins > 0 ? new ResourceAmount(Tarvo.Enums.Resources.SoftCurrencyA, coins).Label : bundle?.Name ?? "");
    }

    private void Show()
    {
        RewardScheduleDefinition? gift = FreeGiftManager.GetCurrentGift(m_gift), next = FreeGiftManager.GetNextGift(m_gift);
        (CurrentRewardSprite.Value, CurrentRewardLabel.Value) = LookOf(gift);
        (NextRewardSprite.Value, NextRewardLabel.Value) = LookOf(next);
        (HasNextReward.Value, AreDrivers.Value) = (next is not null, FreeGiftManager.GetDriver(gift) != 0);
        m_shownSeconds = -1;
        Update();
    }
}
