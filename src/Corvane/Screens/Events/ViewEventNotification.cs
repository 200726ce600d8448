using Corvane.Data.LiveEvents;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>Counts the news of events behind the button that leads to them. When there are more, it says for a while what the most important one is, once the page is there.</summary>
public sealed class ViewEventNotification : NotificationBadge
{
    /// <summary>What lies over the menus and would have the news stand in its middle.</summary>
    private static readonly OverlayPageIdentifier[] s_covers = [OverlayPageIdentifier.event_info, OverlayPageIdentifier.community_challenge_info, OverlayPageIdentifier.player_profile];

    private readonly ToolTipParameters m_toolTipParameters = new();

    /// <summary>How many of the news were told.</summary>
    private int m_told;

    protected override int GetNotificationCount()
    {
        int count = 0;
        EventNotificationType most = EventManager.Instance.OrNull()?.GetNotificationInfo(out count) ?? 0;
        if (count <= m_told)
        {
            m_told = count;
        }
        else if (!MenuSystem.Instance.IsTransitioning && DialogSystem.Instance.Empty && !Array.Exists(s_covers, OverlaySystem.Instance.IsOpen) && EventNotificationTypeDefinition.Get(most) is { } news)
        {
            m_told = count;
            (m_toolTipParameters.Target, m_toolTipParameters.HideAfterSeconds) = ((RectTransform)Transform, news.DisplayTimeInSeconds);
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.tooltip_general, new GeneralTooltipOverlayParameters(m_toolTipParameters, news.Name));
        }
        return count;
    }

    protected override void OnEnable()
    {
        TimerManager.OnIntervalOneSecondEvent += Refresh;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        TimerManager.OnIntervalOneSecondEvent -= Refresh;
        base.OnDisable();
    }
}
