namespace Engine;

/// <summary>What an event of the interface tells.</summary>
public class BaseEventData(EventSystem eventSystem)
{
    public EventSystem EventSystem { get; } = eventSystem;

    public SceneObject? SelectedObject => EventSystem.SelectedObject;
}
