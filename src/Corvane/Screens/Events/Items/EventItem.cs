namespace Corvane.Screens.Events;

/// <summary>Marks what belongs to a live event in the content that it brings.</summary>
public class EventItem : Component
{
    public Tarvo.Enums.Events EventType { get; private set; }
}
