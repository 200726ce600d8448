namespace Corvane.Ui.Kit;

/// <summary>Lets a clip cause what the scene has bound to a name, at a moment of its own.</summary>
public sealed class AnimatableEvent : Component
{
    private readonly NamedEngineEvent[] m_namedEvents = [];

    public void TriggerEvent(string eventName) => Array.Find(m_namedEvents, named => named.Name == eventName)?.Event.Invoke();

    protected override void Awake()
    {
        foreach (IGrouping<string, NamedEngineEvent> same in m_namedEvents.GroupBy(named => named.Name).Where(same => same.Count() > 1))
        {
            QXOutput.LogError($"{SceneObject.Name}:: AnimatableEvent Contains more than 1 event named: {same.Key}");
        }
    }
}
