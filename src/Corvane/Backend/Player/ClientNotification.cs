using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Something new that the player has not looked at yet.</summary>
/// <param name="NotificationCategory">What kind of thing it is.</param>
/// <param name="Payload">The thing itself, as its category counts.</param>
public readonly record struct ClientNotification(ClientNotificationCategory NotificationCategory, int Payload);
