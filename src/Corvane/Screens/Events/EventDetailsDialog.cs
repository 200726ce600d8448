using Corvane.Data.LiveEvents;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;
using EventReward = Corvane.Data.LiveEvents.EventReward;

namespace Corvane.Screens.Events;

/// <summary>Tells all about a live event: how it goes, how long it lasts, and what each step brings. A new event announces itself with it.</summary>
public sealed class EventDetailsDialog : GuiPageContent<EventDetailsDialogParameters>
{
    /// <summary>Where the own list would begin without a step above it, how high a step is, and how many are seen before one has to scroll.</summary>
    private const float FirstRowTop = 106, RowHeight = 78, MostRows = 3;

    private readonly ViewEventInstance m_eventInstanceView = null!;
    private readonly string m_rewardScheduleViewTemplate = "";

    /// <summary>The steps by the player's own score, or by the place among all.</summary>
    private readonly RectTransform m_progressRewardsRoot = null!;

    /// <summary>The steps that all players reach together.</summary>
    private readonly RectTransform? m_sharedRewardsRoot;
    private readonly EventTypeAndContentMapping[] m_eventTypeContent = [];
    private readonly Selectable m_later = null!;
    private EventInstance m_trackedEventInstance = null!;

    /// <summary>How many rewards are earned, and how many of them wait.</summary>
    private (int Earned, int Waiting) m_shownRewards;

    public Bindable<bool> IsAnnouncement { get; } = new();

    /// <summary>The player has not raced for it yet.</summary>
    public Bindable<bool> IsNew { get; } = new();

    /// <summary>There is something to do besides going back.</summary>
    public Bindable<bool> HasChoice { get; } = new();

    public Bindable<string> BackLabel { get; } = new("");

    public Bindable<string> ActionLabel { get; } = new("");

    public Bindable<Sprite?> ActionSign { get; } = new();

    public Bindable<bool> HasRewards { get; } = new();

    /// <summary>Which kind of event it is: how one wins something in it.</summary>
    public Bindable<string> EventTypeTitle { get; } = new("");

    public Bindable<Sprite?> EventTypeIconSprite { get; } = new();

    public Bindable<string> OwnRewardsTitle { get; } = new("");

    /// <summary>How far down the list of the player's own steps begins: few that all reach together leave it more room.</summary>
    public Bindable<float> OwnRewardsTop { get; } = new();

    /// <summary>What comes by itself is put away by the press that follows, and begins no race.</summary>
    protected internal override Selectable? FirstSelected => IsAnnouncement && HasChoice && !m_trackedEventInstance.HasRewardToClaim() ? m_later : base.FirstSelected;

    /// <summary>Opens the page that fits an event.</summary>
    public static void Open(EventInstance one, EventAnnouncementType announcement = EventAnnouncementType.None) =>
        OverlaySystem.Instance.ShowPage(PageOf(one), new EventDetailsDialogParameters(one, announcement));

    /// <summary>Collects, takes part, races or just goes back, whichever there is to do.</summary>
    public void Action_Go()
    {
        ParentPage.Close();
        if (m_trackedEventInstance.HasRewardToClaim())
        {
            EventRewardDialog.Open(m_trackedEventInstance);
        }
        else if (m_trackedEventInstance.IsForSale)
        {
            EventEntryDialog.Open(m_trackedEventInstance);
        }
        else if (HasChoice)
        {
            LeagueRace.Begin();
        }
    }

    protected override void OnShow(EventDetailsDialogParameters parameters)
    {
        CoverMenus();
        m_trackedEventInstance = parameters.EventInstanceData;
        m_eventInstanceView.Refresh(new ViewEventInstanceParameters(m_trackedEventInstance, parameters.Announcement));
        AtHide(m_eventInstanceView.Shutdown);
        (IsAnnouncement.Value, IsNew.Value) = (parameters.Announcement != EventAnnouncementType.None, parameters.Announcement is EventAnnouncementType.Pre or EventAnnouncementType.Start);
        OwnRewardsTitle.Value = StringTable.GetString("LABEL_EVENT_OWN", StringTable.GetString(m_trackedEventInstance.Definition.ScoreUnit));
        if (Array.FindLast(m_eventTypeContent, one => one.EventType == m_trackedEventInstance.GetVisualType()) is { } kind)
        {
            (EventTypeTitle.Value, EventTypeIconSprite.Value) = (StringTable.GetString(kind.EventTypeTitle), kind.EventTypeIcon);
        }
        m_shownRewards = (-1, -1);
        Refresh();
        TimerManager.OnIntervalOneSecondEvent += Refresh;
        AtHide(() => TimerManager.OnIntervalOneSecondEvent -= Refresh);
    }

    private static OverlayPageIdentifier PageOf(EventInstance one) =>
        one.ProgressOnEndRewardSchedule.Count > 0 ? OverlayPageIdentifier.community_challenge_info : OverlayPageIdentifier.event_info;

    /// <summary>The event may end while the page is open, and its end may pay.</summary>
    private void Refresh()
    {
        ShowAction();
        (int, int) rewards = (m_trackedEventInstance.RewardsEarned.Count, m_trackedEventInstance.GetRewardNumberToClaim());
        if (rewards == m_shownRewards)
        {
            return;
        }
        m_shownRewards = rewards;
        IReadOnlyList<RewardScheduleDefinition> shared = m_trackedEventInstance.ProgressOnEndRewardSchedule;
        RewardScheduleDefinition[] own = [.. m_trackedEventInstance.ProgressRewardSchedule, .. m_trackedEventInstance.LeaderboardRewardSchedule];
        HasRewards.Value = own.Length + shared.Count > 0;
        SetUpRewards(m_progressRewardsRoot, own, m_sharedRewardsRoot == null ? m_trackedEventInstance.Definition.ScoreUnit : 0);
        if (m_sharedRewardsRoot != null)
        {
            SetUpRewards(m_sharedRewardsRoot, shared, 0);
            OwnRewardsTop.Value = FirstRowTop + (RowHeight * Math.Min(shared.Count, MostRows));
        }
    }

    private void ShowAction()
    {
        (string label, string? sign) = m_trackedEventInstance switch
        {
            _ when m_trackedEventInstance.HasRewardToClaim() => ("BUTTON_COLLECT", "icon_gift"),
            { IsForSale: true } => ("BUTTON_TAKE_PART", "icon_star"),
            { State: EventInstanceStates.Running, IsEnrolled: true } => ("BUTTON_RACE", "icon_race"),
            _ => ("BUTTON_OK", null),
        };
        HasChoice.Value = sign is not null;
        BackLabel.Value = StringTable.GetString(IsAnnouncement ? "BUTTON_LATER" : "HINT_BACK");
        ActionLabel.Value = StringTable.GetString(label);
        ActionSign.Value = sign is null ? null : Engine.Resources.Load<Sprite>(sign);
    }

    private void SetUpRewards(RectTransform root, IEnumerable<RewardScheduleDefinition> steps, Strings unit)
    {
        foreach (Transform old in root.Children.ToArray())
        {
            Destroy(old.SceneObject);
        }
        foreach (RewardScheduleDefinition step in steps)
        {
            EventReward? earned = m_trackedEventInstance.RewardsEarned.FirstOrDefault(one => one.RewardId == step.RewardId);
            Instantiate(Engine.Resources.Load<SceneObject>(m_rewardScheduleViewTemplate)!, root).GetComponent<ViewRewardSchedule>()!
                .Setup(new ViewRewardScheduleParameters(step, m_trackedEventInstance.GetReward(step), unit, earned?.Claimed));
        }
    }
}
