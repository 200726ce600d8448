namespace Corvane.Ui.Kit;

/// <summary>What is to happen under a name.</summary>
public sealed class NamedEngineEvent
{
    private readonly string m_eventName = "";
    private readonly EngineEvent m_event = new();

    public string Name => m_eventName;

    public EngineEvent Event => m_event;
}
