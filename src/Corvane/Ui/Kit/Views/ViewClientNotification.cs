/*
 * Keeps Unread in step with the notification manager: OnSetup subscribes and refreshes once, and
 * Action_MarkAsRead only reports to the manager, leaving Unread for Refresh to write.
 */
using Corvane.Meta.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Marks something as new until the player has looked at it.</summary>
public sealed class ViewClientNotification : ViewBase<ViewClientNotificationParameters>
{
    private ViewClientNotificationParameters? m_shown;

    public Bindable<bool> Unread { get; } = new();

    public void Action_MarkAsRead()
    {
        if (Unread.Value && m_shown is { } shown)
        {
            ProcessManager.GetSystem<ClientNotificationManager>()?.MarkNotificationsOfCategorySeen(shown.Category, [shown.Notification]);
        }
    }

    protected override void OnSetup(ViewClientNotificationParameters parameters)
    {
        m_shown = parameters;
        ClientNotificationManager.OnNotificationsChanged += Refresh;
        // The event is static and would otherwise keep this view alive and refreshing after
        // shutdown.
        AtShutdown(() => ClientNotificationManager.OnNotificationsChanged -= Refresh);
        Refresh();
    }

    /// <summary>
    /// Without a manager the comparison with true gives false, so nothing is marked.
    /// </summary>
    private void Refresh() => Unread.Value = m_shown is { } shown
        && ProcessManager.GetSystem<ClientNotificationManager>()?.IsNotificationActive(shown.Category, shown.Notification) == true;
}
