namespace Corvane.Input.Modifiers;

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
