using System.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Makes an element jump up in size and settle, so that a change is noticed.</summary>
public sealed class Pop : Component
{
    private readonly float m_largest = 1.25f;
    private readonly float m_seconds = 0.24f;
    private Routine? m_routine;

    /// <summary>What is not seen stays as it is.</summary>
    public void Play()
    {
        if (IsActiveAndEnabled)
        {
            StopRoutine(m_routine);
            m_routine = StartRoutine(Steps());
        }
    }

    private IEnumerator Steps()
    {
        for (float time = 0; time < m_seconds; time += Time.UnscaledDelta)
        {
            float left = 1 - (time / m_seconds);
            Transform.LocalScale = new Vector3(1 + ((m_largest - 1) * left * left));
            yield return null;
        }
        Transform.LocalScale = Vector3.One;
    }
}
