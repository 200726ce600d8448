namespace Corvane.Race.Presentation;

/// <summary>Makes an element jump up in size and settle, so that a change is noticed.</summary>
public sealed class Pop : Component
{
    private readonly float m_largest = 1.25f;
    private readonly float m_seconds = 0.24f;
    private float m_left;

    /// <summary>What is not seen stays as it is.</summary>
    public void Play()
    {
        if (IsActiveAndEnabled)
        {
            m_left = m_seconds;
            Show();
        }
    }

    protected override void Update()
    {
        if (m_left > 0)
        {
            m_left -= Time.UnscaledDelta;
            Show();
        }
    }

    private void Show()
    {
        float left = Math.Max(m_left, 0) / m_seconds;
        Transform.LocalScale = new Vector3(1 + ((m_largest - 1) * left * left));
    }
}
