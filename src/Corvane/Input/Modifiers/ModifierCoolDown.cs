/*
 * Passes a single value that isn't 0 and then returns 0 until the window opened by it has closed.
 * Time counts only through calls.
 */
using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>Lets an input through once and then nothing for a while.</summary>
public sealed class ModifierCoolDown : ModifierGameInputState<InputWindow>
{
    private float m_cooldownTime = 0.2f;

    public override float Modify(float value, float deltaTime) => Modify(value, deltaTime, State);

    public override float Modify(float value, float deltaTime, GameInput gameInput) => Modify(value, deltaTime, StateOf(gameInput));

    public override Vector3 Modify(Vector3 value, float deltaTime) => State.Modify(value, deltaTime, m_cooldownTime);

    private float Modify(float value, float deltaTime, InputWindow window)
    {
        // The call that closes the window still returns 0. With 0.2 seconds and steps of 0.1, the
        // first call passes, the second and third give 0, and the fourth passes again.
        if (window.StateChange)
        {
            window.Advance(deltaTime, m_cooldownTime);
            return 0;
        }
        if (value is < 0 or > 0)
        {
            window.Open();
        }
        return value;
    }
}
