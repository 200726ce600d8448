using System.Globalization;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Chests;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;
using EventReward = Corvane.Data.LiveEvents.EventReward;

namespace Corvane.Screens.Events;

/// <summary>Celebrates each step of an event that the player has reached, one after the other, and then opens what they bring.</summary>
public sealed class EventRewardDialog : GuiPageContent<EventRewardDialogParameters>
{
    private static readonly Colour s_turquoise = Colour.Parse("#16C2CF");

    private readonly ViewReward m_rewardView = null!;
    private readonly ViewReward m_nextRewardView = null!;

    /// <summary>Appears anew with each step.</summary>
    private readonly SceneObject m_picture = null!;
    private EventInstance m_event = null!;
    private EventReward[] m_rewards = [];
    private int m_shown;

    public Bindable<string> EventName { get; } = new("");

    public Bindable<Sprite?> EventIcon { get; } = new();

    /// <summary>Signs without colours of their own are white.</summary>
    public Bindable<Colour> IconColour { get; } = new();

    /// <summary>What the step took, and which one it is.</summary>
    public Bindable<string> Score { get; } = new("");

    public Bindable<string> Step { get; } = new("");

    public Bindable<bool> HasNext { get; } = new();

    public Bindable<float> NextShare { get; } = new();

    public Bindable<string> NextProgress { get; } = new("");

    public Bindable<string> ActionLabel { get; } = new("");

    public Bindable<bool> IsLast { get; } = new();

    /// <summary>The best of several rewards is shown, which can be opened while the others wait.</summary>
    public Bindable<bool> CanCollectCurrent { get; } = new();

    public static void Open(EventInstance one) => DialogSystem.Instance.ShowPage(DialogPageIdentifier.event_reward, new EventRewardDialogParameters(one));

    /// <summary>Shows the next step, or opens everything.</summary>
    public void Action_Open()
    {
        if (m_shown < m_rewards.Length - 1)
        {
            Show(m_shown + 1);
            return;
        }
        ParentPage.Close();
        if (!m_event.IsDoingWork)
        {
            BundleOpeningPage.Show(answer => m_event.ClaimAllRewards(answer));
        }
    }

    /// <summary>Opens the shown reward alone.</summary>
    public void Action_CollectCurrentReward()
    {
        ParentPage.Close();
        if (!m_event.IsDoingWork)
        {
            BundleOpeningPage.Show(answer => m_event.ClaimReward(answer, m_rewards[m_shown].EffectType));
        }
    }

    protected override void OnShow(EventRewardDialogParameters parameters)
    {
        m_event = parameters.EventInstance;
        m_rewards = [.. m_event.RewardsEarned.Where(one => !one.Claimed).OrderBy(one => one.EffectType == EventEffectTypes.ProgressOnEnd).ThenBy(one => one.Requirement)];
        if (m_rewards.Length == 0)
        {
            ParentPage.Close();
            return;
        }
        (EventName.Value, EventIcon.Value) = (StringTable.GetString(m_event.Definition.NameID), m_event.Definition.HeaderImage);
        IconColour.Value = EventIcon.Value.OrNull()?.Name.StartsWith("icon_", StringComparison.Ordinal) == true ? s_turquoise : Colour.White;
        Show(0);
    }

    private void Show(int index)
    {
        m_shown = index;
        EventReward reward = m_rewards[index];
        bool isShared = reward.EffectType == EventEffectTypes.ProgressOnEnd;
        IReadOnlyList<RewardScheduleDefinition> steps = isShared ? m_event.ProgressOnEndRewardSchedule : m_event.ProgressRewardSchedule;
        int step = Math.Min(1 + steps.TakeWhile(one => one.RewardId != reward.RewardId).Count(), steps.Count);      // a new version may ask for more than it took
        Score.Value = StringTable.GetString("LABEL_EVENT_SCORE", Number(reward.Requirement), StringTable.GetString(m_event.Definition.ScoreUnit));
        Step.Value = StringTable.GetString("LABEL_EVENT_STEP", step, steps.Count);
        m_rewardView.Show(reward.StoreBundleId);
        m_picture.SetActive(false);
        m_picture.SetActive(true);
        ShowNext(steps.ElementAtOrDefault(step), isShared ? (m_event as CommunityEventInstance)?.TotalContribution ?? 0 : m_event.Score);
        (IsLast.Value, CanCollectCurrent.Value) = (index == m_rewards.Length - 1, index > 0 && index == m_rewards.Length - 1);
        ActionLabel.Value = StringTable.GetString(!IsLast ? "BUTTON_NEXT" : m_rewardView.AmountStringEnabled ? "BUTTON_COLLECT" : "LABEL_TAP_TO_OPEN");
    }

    private void ShowNext(RewardScheduleDefinition? next, int score)
    {
        HasNext.Value = next is not null;
        if (next is not null)
        {
            int reached = Math.Min(score, next.Requirement);                // it may be the next one to collect
            m_nextRewardView.Show(m_event.GetReward(next));
            NextShare.Value = (float)reached / next.Requirement;
            NextProgress.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, Number(reached), Number(next.Requirement));
        }
    }

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
