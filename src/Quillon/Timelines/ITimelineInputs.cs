using Tarvo.Enums;

namespace Quillon;

/// <summary>Lets timelines hear the player; the game provides it.</summary>
public interface ITimelineInputs
{
    void Subscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown);

    void Unsubscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown);
}
