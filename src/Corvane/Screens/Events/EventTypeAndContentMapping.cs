using Corvane.Meta.LiveEvents;

namespace Corvane.Screens.Events;

/// <summary>What stands over the rewards of a kind of event.</summary>
public sealed class EventTypeAndContentMapping
{
    public EventVisualType EventType { get; set; }

    /// <summary>The text that names it.</summary>
    public string EventTypeTitle { get; set; } = "";

    public Sprite? EventTypeIcon { get; set; }
}
