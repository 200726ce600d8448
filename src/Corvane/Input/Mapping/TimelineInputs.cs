/*
 * Passes a timeline's two callbacks on to the static tables of ControlMapping, the float one for
 * the Down trigger. Unsubscribe must get the same input and callbacks, as they are what the tables
 * search by.
 */
using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>Lets timelines hear game inputs from any device.</summary>
public sealed class TimelineInputs : ITimelineInputs
{
    public void Subscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown)
    {
        ControlMapping.Subscribe(input, onPlace);
        ControlMapping.Subscribe(input, onDown, InputTrigger.Down);
    }

    public void Unsubscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown)
    {
        ControlMapping.Unsubscribe(input, onPlace);
        ControlMapping.Unsubscribe(input, onDown);
    }
}
