using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Flow;

/// <summary>The covers that outlive the interface, for when the interface itself goes and comes again.</summary>
public sealed class AppFlowTransitions : Component
{
    private readonly FullScreenTransitionController m_reloadApp = null!;

    public enum Transition { ReloadApp }

    public bool IsTransitionActive(Transition transition) => Find(transition) is { CurrentState: not FullScreenTransitionController.State.HeldOut };

    /// <summary>Covers the picture; false when there is no such cover, or it is under way already.</summary>
    public bool StartTransition(Transition transition, float overrideDuration, Action? midpoint, Action? completion) =>
        Find(transition).OrNull()?.StartTransition(overrideDuration, midpoint, completion) == true;

    /// <summary>Opens a cover that was held.</summary>
    public bool ContinueTransition(Transition transition, float overrideDuration, Action? completion) =>
        Find(transition).OrNull()?.ContinueTransition(overrideDuration, completion) == true;

    public void ResetTransitions() => m_reloadApp.ResetTransition();

    /// <summary>Steps that end once the picture is covered, whatever the cover was about to do.</summary>
    public IEnumerator Cover()
    {
        while (m_reloadApp.CurrentState != FullScreenTransitionController.State.HeldIn)
        {
            StartTransition(Transition.ReloadApp, 0, null, null);
            yield return null;
        }
    }

    private FullScreenTransitionController? Find(Transition transition) => transition == Transition.ReloadApp ? m_reloadApp : null;
}
