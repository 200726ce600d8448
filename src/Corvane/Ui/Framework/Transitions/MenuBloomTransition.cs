using Quillon;

namespace Corvane.Ui.Framework;

/// <summary>Lets the picture bloom to white and back, so that what is asked for meanwhile comes out of the light. The next page that is shown ends it.</summary>
public sealed class MenuBloomTransition : ComponentSingleton<MenuBloomTransition>
{
    private readonly FullScreenTransitionController m_white = null!;
    private float m_halfDuration;
    private bool m_stalled;

    /// <summary>Begins to bloom, unless it does so already.</summary>
    /// <param name="halfDuration">The seconds to white, and back again.</param>
    /// <param name="stopAtWhite">Whether it stays white until somebody goes on.</param>
    public void StartTransition(float halfDuration, bool stopAtWhite)
    {
        if (m_white.CurrentState == FullScreenTransitionController.State.HeldOut)
        {
            (m_halfDuration, m_stalled) = (halfDuration, stopAtWhite);
            m_white.StartTransition(halfDuration, OnWhite, completion: null);
        }
    }

    /// <summary>Lets the picture come back, at once or as soon as it is white.</summary>
    public void FinishTransition()
    {
        m_stalled = false;
        m_white.ContinueTransition(m_halfDuration, completion: null);
    }

    private void OnWhite()
    {
        if (!m_stalled)
        {
            FinishTransition();
        }
    }
}
