/*
 * Carries a navigation move both as the raw vector and as the one direction that GetAxisData
 * derives from it.
 */
namespace Engine;

public sealed class AxisEventData(EventSystem eventSystem) : BaseEventData(eventSystem)
{
    public Vector2 MoveVector { get; set; }

    public MoveDirection MoveDirection { get; set; }
}
