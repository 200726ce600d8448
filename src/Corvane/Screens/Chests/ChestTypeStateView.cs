using Corvane.Backend.Player;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows the box in one of the player's places: when it can be opened, and what it costs not to wait.</summary>
public sealed class ChestTypeStateView : ChestTypeDefinitionView
{
    private readonly ResourceView m_earlyUnlockCostView = null!;
    private StoreBundleDefinition? m_chestUnlockBundle;
    private int m_shownSeconds = -1;

    /// <summary>The clock of the box can be started.</summary>
    public Bindable<bool> Unlockable { get; } = new();

    /// <summary>Its clock runs.</summary>
    public Bindable<bool> IsUnlocking { get; } = new();

    public Bindable<bool> CanOpen { get; } = new();

    /// <summary>The player can pay in place of waiting, for the box's own clock or for that of another one. After a race only prices are shown that can be paid.</summary>
    public Bindable<bool> CanPay { get; } = new();

    /// <summary>The clock of another box runs, so this one has to wait.</summary>
    public Bindable<bool> IsAnotherUnlockInProgress { get; } = new();

    /// <summary>How long the box takes, or still takes.</summary>
    public Bindable<string> UnlockTimeRemainingString { get; } = new("");

    public ChestOrigin ChestSlot { get; private set; }

    /// <summary>The price of the time that is left.</summary>
    public ResourceAmount? EarlyUnlockCost => m_earlyUnlockCostView.ResourceAmount;

    private ChestState? State => ChestsManager.GetChest(ChestSlot);

    public void SetUp(ChestOrigin origin)
    {
        (ChestSlot, m_shownSeconds) = (origin, -1);
        SetUp(State?.Type ?? 0, State?.PredictedStatus == ChestStatus.Unlocked);
        m_chestUnlockBundle = StoreBundleDefinition.Get(Definition?.ChestUnlockStoreBundleID ?? 0);
        Refresh();
    }

    protected override void Update() => Refresh();

    private void Refresh()
    {
        ChestState? state = State;
        ChestStatus status = state?.PredictedStatus ?? ChestStatus.Inactive;
        IsAnotherUnlockInProgress.Value = status == ChestStatus.Locked && ChestsManager.IsAnotherVictoryChestUnlockInProgress(ChestSlot);
        Unlockable.Value = state is not null && ChestsManager.CanUnlock(state);
        IsUnlocking.Value = status == ChestStatus.Unlocking;
        CanOpen.Value = status == ChestStatus.Unlocked;
        TimeSpan time = state is null ? TimeSpan.Zero : IsUnlocking ? state.UnlockTimeRemaining : state.UnlockTimeTotal;
        int seconds = Math.Max(0, (int)Math.Ceiling(time.TotalSeconds));
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            UnlockTimeRemainingString.Value = TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
            ShowEarlyUnlockCost(state, time);
        }
        CanPay.Value = EarlyUnlockCost is { } cost && (IsUnlocking || IsAnotherUnlockInProgress)
            && (MenuSystem.Instance.CurrentPageID != (int)MenuPageIdentifier.race_reward || ResourceManager.CanAfford(cost));
    }

    /// <summary>The price falls with the time that is left, but never to nothing.</summary>
    private void ShowEarlyUnlockCost(ChestState? state, TimeSpan left)
    {
        if (m_chestUnlockBundle is null || state is null || state.UnlockTimeTotal <= TimeSpan.Zero)
        {
            m_earlyUnlockCostView.SetUp(null);
            return;
        }
        int price = m_chestUnlockBundle.GetCost(out Tarvo.Enums.Resources resource);
        m_earlyUnlockCostView.SetUp(new ResourceAmount(resource, Math.Max(1, (int)Math.Ceiling(price * (left / state.UnlockTimeTotal)))));
    }
}
