namespace Corvane.Ui.Kit;

/// <summary>Lets an element that leans to one side lean to the other where one reads from the right.</summary>
public sealed class LeanWithReading : Component
{
    private Vector3 m_lean;

    protected override void Awake() => m_lean = Transform.LocalEulerAngles;

    protected override void OnEnable() => Transform.LocalEulerAngles = ((RectTransform)Transform).IsMirrored ? -m_lean : m_lean;
}
