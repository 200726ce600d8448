using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>News that the device is to give the player at a certain time, unless the game is back by then.</summary>
public readonly record struct ScheduledNotification(DateTime FireDate, Notification Notification, string Text);
