using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The gift of the day, and the one after it.</summary>
public sealed class GiveawayDialog : GuiPageContent
{
    private const FreeGiftType Gift = FreeGiftType.DailyFreeGift;

    private readonly Transform m_picture = null!;
    private int m_shownSeconds;
    private bool m_isCollecting;

    public Bindable<Sprite?> CurrentRewardSprite { get; } = new();

    public Bindable<string> CurrentRewardLabel { get; } = new("");

    public Bindable<string> CurrentRewardText { get; } = new("");

    public Bindable<Sprite?> NextRewardSprite { get; } = new();

    public Bindable<string> NextRewardLabel { get; } = new("");

    public Bindable<bool> CanCurrentRewardBeCollected { get; } = new();

    /// <summary>"Today", or how long it takes.</summary>
    public Bindable<string> CurrentRewardTime { get; } = new("");

    private static FreeGiftState State => FreeGiftManager.GetFreeGiftState(Gift);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_isCollecting = false;
        Show();
    }

    public void Action_Collect()
    {
        if (GetBundle(State.GetCurrentRewardScheduleDefinition()) is { Chest: not 0 })
        {
            BundleOpeningPage.Show(Collect);
            return;
        }
        ResourceManager.FreezeAllResources(ResourceManager.DefaultFreezeTimeSec);
        Collect(content =>
        {
            ResourceManager.UnfreezeAllResources();
            if (content is not null && m_picture.OrNull() is { SceneObject.ActiveInHierarchy: true } picture)
            {
                MovingParticleManager.Instance.OrNull()?.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, picture);
                Show();
            }
        });
    }

    protected override void Update()
    {
        int seconds = (int)Math.Max(0, Math.Ceiling(State.GetNextGiftCollectionTimeLeft(out _, out _).TotalSeconds));
        CanCurrentRewardBeCollected.Value = seconds == 0 && !m_isCollecting;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            CurrentRewardTime.Value = seconds == 0 ? StringTable.GetString("LABEL_GIFT_TODAY") : TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
        }
    }

    /// <summary>The gift cannot be asked for again until the answer is there.</summary>
    private void Collect(Action<ContentReceived?> callback)
    {
        m_isCollecting = true;
        FreeGiftManager.CollectGift(Gift, content =>
        {
            m_isCollecting = false;
            callback(content);
        });
    }

    private static StoreBundleDefinition? GetBundle(RewardScheduleDefinition? step) => StoreBundleDefinition.Get(step?.Reward ?? 0);

    private static (Sprite? Picture, string Name) LookOf(StoreBundleDefinition? bundle)
    {
        int coins = bundle?.ResourceChanges.Changes.GetValueOrDefault(Tarvo.Enums.Resources.SoftCurrencyA) ?? 0;
        return (bundle?.ClosedContainerSprite, coins > 0 ? $"{coins} {bundle!.Name}" : bundle?.Name ?? "");
    }

    private void Show()
    {
        RewardScheduleDefinition? step = State.GetCurrentRewardScheduleDefinition();
        (CurrentRewardSprite.Value, CurrentRewardLabel.Value) = LookOf(GetBundle(step));
        CurrentRewardText.Value = GetBundle(step)?.Chest is null or 0 ? "" : StringTable.GetString("OFFER_BOX_TEXT");
        (NextRewardSprite.Value, NextRewardLabel.Value) = LookOf(GetBundle(State.GetNextRewardScheduleDefinition() ?? FreeGiftsDefinition.Get(Gift)?.RewardCycle.FirstOrDefault()));
        m_shownSeconds = -1;
        Update();
    }
}
