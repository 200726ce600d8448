/*
 * Opens a window at the first value that isn't 0 and passes values until its time is up, when one
 * call gives 0. The next value other than 0 opens it anew.
 */
using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>Interrupts a held input for one call each time the debounce time has passed.</summary>
public sealed class ModifierDebounce : ModifierGameInputState<InputWindow>
{
    private float m_debounceTime = 1;

    public override float Modify(float value, float deltaTime) => Modify(value, deltaTime, State);

    public override float Modify(float value, float deltaTime, GameInput gameInput) => Modify(value, deltaTime, StateOf(gameInput));

    public override Vector3 Modify(Vector3 value, float deltaTime) => State.Modify(value, deltaTime, m_debounceTime);

    public override void Reset() => (State.StateChange, State.Timer) = (false, 0);

    private float Modify(float value, float deltaTime, InputWindow window)
    {
        if (!window.StateChange)
        {
            if (value == 0)
            {
                return value;
            }
            window.Open();
        }
        // The opening call counts its own time too. With 1 second and steps of 0.25, three calls
        // pass, the fourth gives 0 and the fifth starts over. A value of 0 doesn't stop the clock.
        return window.Advance(deltaTime, m_debounceTime) ? value : 0;
    }
}
