namespace Corvane.Input.Modifiers;

/// <summary>Lets a value through only while a shift key is held, or only while it is not.</summary>
public sealed class ShiftPlus : InputModifier
{
    private readonly bool m_notPressed;
    private readonly bool m_left;

    public override float Modify(float value, float deltaTime) =>
        Engine.Input.GetKey(m_left ? KeyCode.LeftShift : KeyCode.RightShift) != m_notPressed ? value : 0;
}
