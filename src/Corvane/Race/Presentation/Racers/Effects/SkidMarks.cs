namespace Corvane.Race.Presentation;

/// <summary>Lets tyres draw on the road while its object is on. What is drawn stays until it fades.</summary>
public sealed class SkidMarks : Component
{
    private readonly TrailRenderer[] m_tyres = [];

    protected override void OnEnable() => SetEmitting(true);

    protected override void OnDisable() => SetEmitting(false);

    private void SetEmitting(bool emits)
    {
        foreach (TrailRenderer tyre in m_tyres)
        {
            tyre.Emitting = emits;
        }
    }
}
