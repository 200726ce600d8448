using Corvane.Data.Chests;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>The row of places for the boxes that races bring.</summary>
public sealed class BonusChestsWidget : Component
{
    private readonly ViewChestSlot m_slotTemplate = null!;
    private readonly List<UIChestView> m_spawnedChests = [];

    /// <summary>No place is free, and only that keeps a win from bringing a box.</summary>
    public Bindable<bool> IsFull { get; } = new();

    /// <summary>Shows a place as free while its box is on the way to it.</summary>
    public void MarkChestSlotAsHidden(ChestOrigin slot) => Find(slot)?.MarkAsHidden(true);

    /// <summary>The box has arrived at its place.</summary>
    public void MarkChestSlotAsVisible(ChestOrigin slot)
    {
        Find(slot)?.MarkAsHidden(false);
        Find(slot)?.OnDockCompleted();
    }

    /// <summary>Where a box has to fly; null for a place that is not shown.</summary>
    public Vector3? GetPositionOfChestSlot(ChestOrigin slot) => Find(slot)?.GetTransform().Position;

    protected override void Awake()
    {
        // boxes that come by themselves have a place where the game's data know such
        foreach (ChestOrigin origin in ChestDefinitions.GetChestCategoryDefinition(ChestCategory.Free) is null ? ChestsManager.AllVictoryChestSlots : [.. ChestsManager.AllVictoryChestSlots, ChestOrigin.Free])
        {
            ViewChestSlot slot = Instantiate(m_slotTemplate, Transform);
            slot.SetUp(origin);
            m_spawnedChests.Add(slot);
        }
    }

    protected override void OnEnable()
    {
        ChestsManager.OnChestUnlockingStateUpdated += OnChestsUpdated;
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        OnChestsUpdated();
    }

    protected override void OnDisable()
    {
        ChestsManager.OnChestUnlockingStateUpdated -= OnChestsUpdated;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void Event_PlayerStateIngestUpdateComplete() => OnChestsUpdated();

    private UIChestView? Find(ChestOrigin slot) => m_spawnedChests.Find(view => view.ChestSlotToTrack == slot);

    private void OnChestsUpdated()
    {
        m_spawnedChests.ForEach(view => view.UpdateValues());
        IsFull.Value = m_spawnedChests.TrueForAll(view => !view.IsEmpty || view.ChestSlotToTrack == ChestOrigin.Free) && !ChestsManager.IsVictoryChestLimitReached();
    }
}
