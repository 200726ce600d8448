namespace Corvane.Input.Navigation;

/// <summary>Tells how far something under the cursor, or around the selection, is to scroll.</summary>
public sealed class ScrollEventData(EventSystem eventSystem, float delta) : BaseEventData(eventSystem)
{
    public float Delta { get; } = delta;
}
