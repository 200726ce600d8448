using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.LiveEvents;

/// <summary>News about an event, such as that it has started.</summary>
public sealed class EventNotificationTypeDefinition(ClientDataApi.EventNotificationTypeDefinition record) : DataDefinition<EventNotificationType, EventNotificationTypeDefinition>
{
    public EventNotificationType EventNotificationType => record.EventNotificationType;

    public string Name => StringTable.GetString(record.Label?.Name ?? 0);

    /// <summary>The lowest comes first.</summary>
    public int Priority => record.Priority;

    public float DisplayTimeInSeconds => record.DisplayTimeInSeconds;
}
