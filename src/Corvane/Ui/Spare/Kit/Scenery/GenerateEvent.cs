namespace Corvane.Ui.Kit;

/// <summary>Lets a scene tell the whole game that something has happened.</summary>
public sealed class GenerateEvent : Component
{
    private readonly string m_eventName = "";

    public void FireEvent() => QXEventDispatch.GenerateEvent(m_eventName);
}
