using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;
using EventReward = Corvane.Data.LiveEvents.EventReward;

namespace Corvane.Screens.Events;

/// <summary>Tells all about a live event: how it goes, how long it lasts, and what each step brings. A new event announces itself with it.</summary>
public sealed class EventDetailsDialog : GuiPageContent<EventDetailsDialogParameters>
{
    private readonly ViewEventInstance m_eventInstanceView = null!;
    private readonly string m_rewardScheduleViewTemplate = "";

    /// <summary>The steps by the player's own score, or by the place among all.</summary>
    private readonly RectTransform m_progressRewardsRoot = null!;

    /// <summary>The steps that all players reach together.</summary>
    private readonly RectTransform? m_sharedRewardsRoot;
    private EventInstance m_trackedEventInstance = null!;

    public Bindable<bool> IsAnnouncement { get; } = new();

    /// <summary>There is something to do besides going back.</summary>
    public Bindable<bool> HasChoice { get; } = new();

    public Bindable<string> BackLabel { get; } = new("");

    public Bindable<string> ActionLabel { get; } = new("");

    public Bindable<Sprite?> ActionSign { get; } = new();

    public Bindable<bool> HasRewards { get; } = new();

    public Bindable<string> OwnRewardsTitle { get; } = new("");

    /// <summary>Opens the page that fits an event.</summary>
    public static void Open(EventInstance one, bool isAnnouncement = false) =>
        OverlaySystem.Instance.ShowPage(PageOf(one), new EventDetailsDialogParameters(one, isAnnouncement));

    /// <summary>Collects, races or just goes back, whichever there is to do.</summary>
    public void Action_Go()
    {
        ParentPage.Close();
        if (m_trackedEventInstance.HasRewardToClaim())
        {
            EventRewardDialog.Open(m_trackedEventInstance);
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
        m_eventInstanceView.Refresh(new ViewEventInstanceParameters(m_trackedEventInstance));
        AtHide(m_eventInstanceView.Shutdown);
        IsAnnouncement.Value = parameters.IsAnnouncement;
        ShowAction();
        OwnRewardsTitle.Value = StringTable.GetString("LABEL_EVENT_OWN", StringTable.GetString(m_trackedEventInstance.Definition.ScoreUnit));
        IReadOnlyList<RewardScheduleDefinition> shared = m_trackedEventInstance.ProgressOnEndRewardSchedule;
        RewardScheduleDefinition[] own = [.. m_trackedEventInstance.ProgressRewardSchedule, .. m_trackedEventInstance.LeaderboardRewardSchedule];
        HasRewards.Value = own.Length + shared.Count > 0;
        SetUpRewards(m_progressRewardsRoot, own, m_sharedRewardsRoot == null ? m_trackedEventInstance.Definition.ScoreUnit : 0);
        if (m_sharedRewardsRoot != null)
        {
            SetUpRewards(m_sharedRewardsRoot, shared, 0);
        }
    }

    private static OverlayPageIdentifier PageOf(EventInstance one) =>
        one.ProgressOnEndRewardSchedule.Count > 0 ? OverlayPageIdentifier.community_challenge_info : OverlayPageIdentifier.event_info;

    private void ShowAction()
    {
        (bool canCollect, bool canRace) = (m_trackedEventInstance.HasRewardToClaim(), m_trackedEventInstance is { State: EventInstanceStates.Running, IsEnrolled: true });
        HasChoice.Value = canCollect || canRace;
        BackLabel.Value = StringTable.GetString(IsAnnouncement ? "BUTTON_LATER" : "HINT_BACK");
        ActionLabel.Value = StringTable.GetString(canCollect ? "BUTTON_COLLECT" : canRace ? "BUTTON_RACE" : "BUTTON_OK");
        ActionSign.Value = HasChoice ? Engine.Resources.Load<Sprite>(canCollect ? "icon_gift" : "icon_race") : null;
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
                .Setup(new ViewRewardScheduleParameters(step, unit, earned?.Claimed));
        }
    }
}
