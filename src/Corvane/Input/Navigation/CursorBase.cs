using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Input.Navigation;

/// <summary>A pointer that a gamepad moves over the interface in place of a mouse.</summary>
public abstract class CursorBase : Component
{
    private GameInput m_cursorButtonInput;

    public abstract bool CursorVisible { get; }

    /// <summary>While it is set, moves and submits do not reach the selection.</summary>
    public virtual bool IsInputBlocked => false;

    /// <summary>Whether the cursor's button went down since the last frame.</summary>
    public bool ButtonDown { get; private set; }

    public bool ButtonUp { get; private set; }

    /// <summary>Moves the cursor for this frame and says where it is, in pixels.</summary>
    public abstract Vector2 Process();

    /// <summary>Ends the frame: presses count once.</summary>
    public void PostProcess() => ButtonDown = ButtonUp = false;

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(m_cursorButtonInput, OnCursorButtonDown, InputTrigger.Down);
        ControlMapping.Subscribe(m_cursorButtonInput, OnCursorButtonUp, InputTrigger.Up);
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(m_cursorButtonInput, OnCursorButtonDown);
        ControlMapping.Unsubscribe(m_cursorButtonInput, OnCursorButtonUp);
    }

    private void OnCursorButtonDown(float value) => ButtonDown = true;

    private void OnCursorButtonUp(float value) => ButtonUp = true;
}
