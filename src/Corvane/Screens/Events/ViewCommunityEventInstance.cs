using System.Globalization;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>What all players have reached together in an event. The server is asked for it only while somebody looks.</summary>
public sealed class ViewCommunityEventInstance : ViewBase<ViewEventInstanceParameters>
{
    /// <summary>The way through the steps that all reach together.</summary>
    private readonly ViewProgressEventBar? m_contributionProgressBar;
    private CommunityEventInstance? m_event;
    private (int Total, int Target)? m_shown;

    /// <summary>All players count together, and their total pays at the end.</summary>
    public Bindable<bool> IsShared { get; } = new();

    /// <summary>The server has told the total.</summary>
    public Bindable<bool> IsKnown { get; } = new();

    public Bindable<string> Total { get; } = new("");

    public Bindable<string> Target { get; } = new("");

    /// <summary>Both in one text.</summary>
    public Bindable<string> Contribution { get; } = new("");

    /// <summary>How much of the step that is being worked on is there, from 0 to 1.</summary>
    public Bindable<float> ContributionShare { get; } = new();

    protected override void OnSetup(ViewEventInstanceParameters parameters)
    {
        m_event = parameters.EventInstance is CommunityEventInstance { ProgressOnEndRewardSchedule.Count: > 0 } shared ? shared : null;
        m_event?.AddMetadataTracker(this);
        IsShared.Value = m_event is not null;
        if (m_event is not null)
        {
            m_contributionProgressBar.OrNull()?.Refresh(new ViewProgressEventBarParameters(m_event.TotalContribution, m_event.ProgressOnEndRewardSchedule, m_event.GetRewardNumberToClaim(EventEffectTypes.ProgressOnEnd)));
        }
        Show();
    }

    protected override void OnShutdown()
    {
        m_event?.RemoveMetadataTracker(this);
        m_event = null;
    }

    protected override void OnEnable()
    {
        m_event?.AddMetadataTracker(this);
        TimerManager.OnIntervalOneSecondEvent += Show;
        Show();
    }

    protected override void OnDisable()
    {
        m_event?.RemoveMetadataTracker(this);
        TimerManager.OnIntervalOneSecondEvent -= Show;
    }

    private void Show()
    {
        int total = m_event?.TotalContribution ?? 0, target = m_event?.CurrentContributionTarget ?? 0;
        IsKnown.Value = m_event?.IsTotalKnown == true;
        m_contributionProgressBar.OrNull()?.Refresh(total, m_event?.GetRewardNumberToClaim(EventEffectTypes.ProgressOnEnd) ?? 0);
        ContributionShare.Value = target > 0 ? Math.Clamp((float)total / target, 0, 1) : 0;
        if ((total, target) != m_shown)
        {
            m_shown = (total, target);
            (Total.Value, Target.Value) = (total.ToString("n0", CultureInfo.CurrentCulture), target.ToString("n0", CultureInfo.CurrentCulture));
            Contribution.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, Total.Value, Target.Value);
        }
    }
}
