using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>The row of places for the boxes that races bring.</summary>
public sealed class BonusChestsWidget : Component
{
    private readonly ViewChestSlot m_slotTemplate = null!;

    /// <summary>Boxes that come by themselves stand here, too.</summary>
    private readonly bool m_showsFreeBoxes;

    private readonly List<UIChestView> m_spawnedChests = [];
    private ViewChestSlot? m_freeBoxes;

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

    /// <summary>Does what a press on a place does.</summary>
    public void Press(ChestOrigin slot) => (Find(slot) as ViewChestSlot).OrNull()?.OnChestSlotClicked();

    protected override void Awake()
    {
        if (m_showsFreeBoxes)
        {
            // in front, so that keys come from the race to a won box as quickly as without it
            m_freeBoxes = MakePlace(ChestOrigin.Free);
        }
        foreach (ChestOrigin origin in ChestsManager.AllVictoryChestSlots)
        {
            MakePlace(origin);
        }
    }

    protected override void OnEnable()
    {
        ChestsManager.OnChestUnlockingStateUpdated += OnChestsUpdated;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        OnChestsUpdated();
    }

    protected override void OnDisable()
    {
        ChestsManager.OnChestUnlockingStateUpdated -= OnChestsUpdated;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    /// <summary>Their place also tells when the next one comes. Without a server none does.</summary>
    protected override void Update() => m_freeBoxes.OrNull()?.SceneObject.SetActive(ChestsManager.GetChest(ChestOrigin.Free) is not null);

    private void Event_PlayerStateIngestUpdateComplete() => OnChestsUpdated();

    private ViewChestSlot MakePlace(ChestOrigin origin)
    {
        ViewChestSlot place = Instantiate(m_slotTemplate, Transform);
        place.SetUp(origin);
        m_spawnedChests.Add(place);
        return place;
    }

    private UIChestView? Find(ChestOrigin slot) => m_spawnedChests.Find(view => view.ChestSlotToTrack == slot);

    private void OnChestsUpdated()
    {
        m_spawnedChests.ForEach(view => view.UpdateValues());
        IsFull.Value = m_spawnedChests.TrueForAll(view => !view.IsEmpty || view.ChestSlotToTrack == ChestOrigin.Free) && !ChestsManager.IsVictoryChestLimitReached();
    }
}
