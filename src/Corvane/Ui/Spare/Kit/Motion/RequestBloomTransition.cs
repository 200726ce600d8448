using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets the picture bloom to white when a scene says so, and come back.</summary>
public sealed class RequestBloomTransition : Component
{
    private readonly float m_transitionTime = 0.25f;

    /// <summary>Whether it stays white until <see cref="FinishTransition"/>, or until another page is shown.</summary>
    private readonly bool m_stopAtWhite = true;

    public void RequestTransition() => MenuBloomTransition.Instance.OrNull()?.StartTransition(m_transitionTime, m_stopAtWhite);

    public void FinishTransition() => MenuBloomTransition.Instance.OrNull()?.FinishTransition();
}
