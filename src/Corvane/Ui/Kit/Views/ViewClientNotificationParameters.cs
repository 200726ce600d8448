using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>One thing that may be new for the player.</summary>
public sealed class ViewClientNotificationParameters(ClientNotificationCategory category, int notification) : ViewParameters
{
    public ClientNotificationCategory Category => category;

    public int Notification => notification;
}
