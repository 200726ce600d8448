using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Lets an element grow to its size whenever it appears, as dialogs do.</summary>
public sealed class GrowIn : Component
{
    private readonly float m_from = 0.9f;
    private readonly float m_seconds = 0.2f;
    private readonly Easing m_easing = Easing.OutBack;

    private float m_time;

    protected override void OnEnable()
    {
        m_time = 0;
        Update();
    }

    protected override void Update()
    {
        if (m_time < m_seconds)
        {
            m_time = Math.Min(m_time + Time.UnscaledDelta, m_seconds);
            Show(m_time / m_seconds);
        }
    }

    private void Show(float share) => Transform.LocalScale = new Vector3(float.Lerp(m_from, 1, EaseUtilities.Ease(m_easing, share)));
}
