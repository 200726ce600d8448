using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A list of things for one place, and which news are about them.</summary>
/// <param name="titleStringID">The id of the list's name.</param>
/// <param name="notificationCategory">The kind of news; 0 when there is none about such things.</param>
public sealed class ViewSlotListParameters(Strings titleStringID, ClientNotificationCategory notificationCategory = 0) : ViewParameters
{
    public Strings TitleStringID => titleStringID;

    public ClientNotificationCategory NotificationCategory => notificationCategory;

    /// <summary>Picks the news about things of this list; null for all of the kind.</summary>
    public Func<int, bool>? NotificationFilter { get; init; }
}
