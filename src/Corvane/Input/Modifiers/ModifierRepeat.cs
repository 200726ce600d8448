/*
 * Passes the first call of a held input, then returns 0 except when the wait read from a curve is
 * over. Each game input has its own state, so that bindings sharing this modifier don't disturb
 * each other's rhythm.
 */
using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>Makes a held input fire again and again, faster the longer it is held.</summary>
public sealed class ModifierRepeat : ModifierGameInputState<ModifierRepeat.RepeatState>
{
    private AnimationCurve m_cooldownOverTimeSec = new(new Keyframe(0, 0.5f), new Keyframe(1, 0.1f));

    public override float Modify(float value, float deltaTime) => InternalModify(value, deltaTime, State);

    public override float Modify(float value, float deltaTime, GameInput gameInput) => InternalModify(value, deltaTime, StateOf(gameInput));

    private float InternalModify(float value, float deltaTime, RepeatState state)
    {
        // Rest forgets the hold, so the next push fires at once and begins again with the longest
        // wait of the default curve.
        if (MathUtilities.WithinTolerance(value, 0))
        {
            state.Reset();
            return value;
        }
        if (!state.HasBeenActivated)
        {
            (state.LastActivatedTime, state.HasBeenActivated) = (Time.Now, true);
            return value;
        }
        state.Timer += deltaTime;
        // The curve is read at the length of the whole hold, while Timer counts from the last
        // firing. With the default curve the wait is 0.5 seconds at the start and 0.1 after one
        // second.
        if (m_cooldownOverTimeSec.Evaluate((float)(Time.Now - state.LastActivatedTime)) > state.Timer)
        {
            return 0;
        }
        // Only the wait starts over; LastActivatedTime stays at the start of the hold, or the
        // repeats would never get faster.
        state.Timer = 0;
        return value;
    }

    /// <summary>Since when an input is held, and how long ago it last fired.</summary>
    public sealed class RepeatState
    {
        public float Timer { get; set; }

        public bool HasBeenActivated { get; set; }

        public double LastActivatedTime { get; set; }

        public void Reset() => (Timer, HasBeenActivated, LastActivatedTime) = (0, false, Time.Now);
    }
}
