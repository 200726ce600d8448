using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Covers the whole picture when a scene says so, and opens it again.</summary>
public sealed class RequestBloomTransition : Component
{
    private readonly float m_transitionTime = 0.25f;

    /// <summary>Whether the cover stays until <see cref="FinishTransition"/>.</summary>
    private readonly bool m_stopAtWhite = true;

    public void RequestTransition() => FullScreenTransitionManager.Instance.OrNull()?.StartTransition(
        m_stopAtWhite ? FullScreenTransitionType.Held : FullScreenTransitionType.Continuous, overrideDuration: m_transitionTime);

    public void FinishTransition() => FullScreenTransitionManager.Instance.OrNull()?.ContinueTransition(FullScreenTransitionType.Held, m_transitionTime);
}
