namespace Corvane.Input;

public sealed class ModifierClampLessThan : InputModifier
{
    private float m_maximum;

    public override float Modify(float value, float deltaTime) => value < m_maximum ? value : m_maximum;
}
