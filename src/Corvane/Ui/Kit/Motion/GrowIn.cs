using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Lets an element grow to its size whenever it appears, as dialogs do.</summary>
public sealed class GrowIn : Component
{
    private readonly float m_from = 0.9f;
    private readonly float m_seconds = 0.2f;
    private readonly Easing m_easing = Easing.OutBack;

    protected override void OnEnable() => StartRoutine(CurveSteps.Glide(m_seconds, Show));

    private void Show(float share) => Transform.LocalScale = new Vector3(float.Lerp(m_from, 1, EaseUtilities.Ease(m_easing, share)));
}
