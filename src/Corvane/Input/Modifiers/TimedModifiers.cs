using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>A stretch of time that an input has opened.</summary>
public sealed class InputWindow
{
    public bool StateChange { get; set; }

    public float Timer { get; set; }

    public void Open() => (StateChange, Timer) = (true, 0);

    /// <summary>Lets time pass; false once the window has closed.</summary>
    public bool Advance(float deltaTime, float length)
    {
        Timer += deltaTime;
        return StateChange = Timer < length;
    }

    /// <summary>A vector passes as long as the window is open, and is nothing for one call when it closes.</summary>
    public Vector3 Modify(Vector3 value, float deltaTime, float length)
    {
        if (!StateChange)
        {
            if (value.LengthSquared() <= 0)
            {
                return value;
            }
            Open();
        }
        return Advance(deltaTime, length) ? value : default;
    }
}

/// <summary>Lets an input through once and then nothing for a while.</summary>
public sealed class ModifierCoolDown : ModifierGameInputState<InputWindow>
{
    private float m_cooldownTime = 0.2f;

    public override float Modify(float value, float deltaTime) => Modify(value, deltaTime, State);

    public override float Modify(float value, float deltaTime, GameInput gameInput) => Modify(value, deltaTime, StateOf(gameInput));

    public override Vector3 Modify(Vector3 value, float deltaTime) => State.Modify(value, deltaTime, m_cooldownTime);

    private float Modify(float value, float deltaTime, InputWindow window)
    {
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
        return window.Advance(deltaTime, m_debounceTime) ? value : 0;
    }
}

/// <summary>Makes a held input fire again and again, faster the longer it is held.</summary>
public sealed class ModifierRepeat : ModifierGameInputState<ModifierRepeat.RepeatState>
{
    private AnimationCurve m_cooldownOverTimeSec = new(new Keyframe(0, 0.5f), new Keyframe(1, 0.1f));

    public override float Modify(float value, float deltaTime) => InternalModify(value, deltaTime, State);

    public override float Modify(float value, float deltaTime, GameInput gameInput) => InternalModify(value, deltaTime, StateOf(gameInput));

    private float InternalModify(float value, float deltaTime, RepeatState state)
    {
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
        if (m_cooldownOverTimeSec.Evaluate((float)(Time.Now - state.LastActivatedTime)) > state.Timer)
        {
            return 0;
        }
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
