using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows the box in one of the player's places and follows its clock. Pressed, it opens the box, or tells when that can be done.</summary>
public sealed class ViewChestSlot : ViewBase<ViewChestSlotParameters>, UIChestView
{
    private const float SecondsBetweenChecks = 0.5f;

    private readonly EngineEvent m_onDockCompleted = new();
    private ChestState? m_chestState;
    private double m_nextCheck;
    private int m_shownSeconds = -1;
    private bool m_isHidden;

    /// <summary>The box has arrived while the player was looking.</summary>
    private bool m_isNew;

    /// <summary>A box stands there and has arrived.</summary>
    public Bindable<bool> IsFilled { get; } = new();

    public Bindable<bool> CanOpen { get; } = new();

    /// <summary>How many boxes wait here to be opened, as long as there are several.</summary>
    public Bindable<int> Waiting { get; } = new();

    /// <summary>Its clock runs, and there is nothing to open until then.</summary>
    public Bindable<bool> IsUnlocking { get; } = new();

    /// <summary>Its clock can be started now.</summary>
    public Bindable<bool> CanUnlock { get; } = new();

    /// <summary>How long the clock will run.</summary>
    public Bindable<string> UnlockTime { get; } = new("");

    /// <summary>The player should look here: the box can be opened, or has just been won.</summary>
    public Bindable<bool> IsLit { get; } = new();

    public Bindable<Sprite?> ChestIcon { get; } = new();

    /// <summary>The league in which the box was won; empty for one that is the same in all.</summary>
    public Bindable<string> TierString { get; } = new("");

    /// <summary>How long the box takes or still takes, unless there is something better to say.</summary>
    public Bindable<string> Label { get; } = new("");

    public ChestOrigin ChestSlotToTrack { get; private set; }

    public bool IsEmpty => m_chestState is null;

    public void SetUp(ChestOrigin origin) => Setup(new ViewChestSlotParameters(origin));

    public void UpdateValues()
    {
        m_nextCheck = Time.UnscaledNow + SecondsBetweenChecks;
        m_chestState = ChestsManager.GetChest(ChestSlotToTrack);
        ChestState? shown = m_isHidden ? null : m_chestState;
        ChestIcon.Value = shown?.ChestCategoryDefinition?.ChestClosedIcon;
        TierString.Value = TierDefinition.Get(shown?.ChestTypeDefinition?.Tier ?? 0)?.NameString ?? "";
        IsFilled.Value = shown is not null;
        CanOpen.Value = shown?.PredictedUnlockedCount > 0;
        Waiting.Value = shown is { PredictedUnlockedCount: > 1 and int count } ? count : 0;
        IsUnlocking.Value = !CanOpen && shown?.PredictedStatus == ChestStatus.Unlocking;
        IsLit.Value = CanOpen || (m_isNew && shown?.PredictedStatus == ChestStatus.Locked);
        CanUnlock.Value = shown is not null && ChestsManager.CanUnlock(shown);
        UnlockTime.Value = CanUnlock ? TimeFormatting.LocaliseDuration(shown!.UnlockTimeTotal) : "";
        if (IsLit)
        {
            Label.Value = StringTable.GetString(CanOpen ? Strings.LABEL_TAP_TO_OPEN : Strings.LABEL_CARD_NEW);
            m_shownSeconds = -1;
        }
        else if (CanUnlock)
        {
            Label.Value = StringTable.GetString(Strings.LABEL_HINT_TAP_TO_UNLOCK);
            m_shownSeconds = -1;
        }
        else if (shown is not null)
        {
            ShowTime(shown.PredictedStatus == ChestStatus.Unlocking ? shown.UnlockTimeRemaining : shown.UnlockTimeTotal);
        }
    }

    public void MarkAsHidden(bool hidden)
    {
        m_isHidden = hidden;
        UpdateValues();
    }

    public void OnDockCompleted()
    {
        m_isNew = true;
        UpdateValues();
        m_onDockCompleted.Invoke();
    }

    public Transform GetTransform() => Transform;

    /// <summary>The player has pressed the place.</summary>
    public void OnChestSlotClicked()
    {
        UpdateValues();
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(CanOpen ? QXAudioTypes.ChestReadyButton : QXAudioTypes.ChestLockedButton);
        if (CanOpen)
        {
            BundleOpeningPage.Show(answer => ChestsManager.OpenChest(ChestSlotToTrack, answer));
        }
        else if (IsFilled)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.chest_info, new ChestInfoDialogParameters(ChestSlotToTrack));
        }
    }

    protected override void OnSetup(ViewChestSlotParameters parameters)
    {
        (ChestSlotToTrack, m_isHidden, m_isNew, m_shownSeconds) = (parameters.ChestSlot, false, false, -1);
        UpdateValues();
    }

    protected override void Update()
    {
        if (IsSetup && Time.UnscaledNow >= m_nextCheck)
        {
            UpdateValues();
        }
    }

    private void ShowTime(TimeSpan time)
    {
        int seconds = Math.Max(0, (int)Math.Ceiling(time.TotalSeconds));
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            Label.Value = TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
        }
    }
}
