using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Sums up the boxes that races have brought: the one that matters most now, and how many places are taken.</summary>
public sealed class BonusChestPocketView : Component
{
    private const double SecondsBetweenChecks = 0.5;

    private readonly BonusChestsWidget m_tray = null!;
    private readonly RemainingTime m_time = new();
    private ChestState? m_mostImportantChestToShow;
    private double m_nextCheck;

    public Bindable<bool> HasChests { get; } = new();

    public Bindable<Sprite?> ChestIcon { get; } = new();

    public Bindable<string> PocketTitle { get; } = new("");

    /// <summary>How many places are taken, of how many.</summary>
    public Bindable<string> ChestSlotsFilled { get; } = new("");

    /// <summary>How long the clock of the box still runs; empty while none does.</summary>
    public Bindable<string> Timer { get; } = new("");

    /// <summary>The same as a press on the place of the box.</summary>
    public void Action_ShowChest()
    {
        if (m_mostImportantChestToShow is { } chest)
        {
            m_tray.Press(chest.Origin);
        }
    }

    protected override void OnEnable() => m_nextCheck = 0;

    protected override void Update()
    {
        if (Time.UnscaledNow >= m_nextCheck)
        {
            m_nextCheck = Time.UnscaledNow + SecondsBetweenChecks;
            RefreshVisuals([.. ChestsManager.AllVictoryChestSlots.Select(ChestsManager.GetChest).OfType<ChestState>()]);
        }
    }

    private void RefreshVisuals(ChestState[] chests)
    {
        // one that can be opened, then the clock that is up first, then one that is locked
        m_mostImportantChestToShow = chests.OrderBy(static chest => chest.PredictedStatus switch { ChestStatus.Unlocked => 0, ChestStatus.Unlocking => 1, _ => 2 })
            .ThenBy(static chest => chest.PredictedStatus == ChestStatus.Unlocking ? chest.UnlockTimeRemaining : TimeSpan.Zero)
            .FirstOrDefault();
        HasChests.Value = m_mostImportantChestToShow is not null;
        if (m_mostImportantChestToShow is { PredictedStatus: var status } chest)
        {
            ChestSlotsFilled.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, chests.Length, ChestsManager.AllVictoryChestSlots.Count);
            Timer.Value = status == ChestStatus.Unlocking ? m_time.Write(chest.UnlockTimeRemaining) : "";
            ChestIcon.Value = status == ChestStatus.Unlocked ? chest.ChestCategoryDefinition?.ChestOpenIcon : chest.ChestCategoryDefinition?.ChestClosedIcon;
            PocketTitle.Value = StringTable.GetString(status switch
            {
                ChestStatus.Unlocked => Strings.LABEL_OPEN_NOW,
                ChestStatus.Unlocking => Strings.TITLE_POCKET_CHESTS_UNLOCKING,
                _ => Strings.TITLE_POCKET_CHESTS_UNLOCK,
            });
        }
    }
}
