using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>
/// Decides in a race whether the mouse's pointer is seen: while there is something to answer, and not while the race runs.
/// Hands pull further than the window reaches: who lets go out there has the pointer back where he took the wheel, else his next press is another program's.
/// </summary>
public sealed class RacePointer : Component
{
    private readonly SceneObject m_connectionLost = null!;
    private Vector2 m_taken = Engine.Input.MousePosition;
    private bool m_isPulling;

    private bool IsAsked => !DialogSystem.Instance.Empty || OverlaySystem.Instance.Interruption != null || m_connectionLost.ActiveSelf;

    /// <summary>The loading screen has tips to turn over, and lessons can be skipped.</summary>
    private static bool IsAnythingOffered => GameFlow.Instance is { RaceLoadingInProgress: true } || FTUEManager.Instance?.IsAnyPhaseInProgress() == true;

    protected override void Update()
    {
        // its key may be up before all of a quick pull was seen
        Touch? hand = !Engine.Input.TouchedByFinger && Engine.Input.Touches is [var first, ..] ? first : null;
        m_taken = hand is { Phase: TouchPhase.Began, Position: var begin } ? begin : m_taken;
        bool wasPulling = m_isPulling, isAsked = IsAsked;
        m_isPulling = !isAsked && hand is { Phase: not (TouchPhase.Ended or TouchPhase.Canceled) } && ControlSystemManager.Instance is { Direction: not ControlSystemManager.SteeringDirection.None };
        if (!m_isPulling && wasPulling && !isAsked && hand is { Phase: TouchPhase.Ended, Position: var end } && end != Vector2.Clamp(end, default, new Vector2(Screen.Width, Screen.Height)))
        {
            Engine.Input.PlaceMouse(m_taken);
        }
        QXInputModule.Current?.HardwareCursorVisibility = isAsked || (ControlMapping.LastInputType == InputType.Mouse && !m_isPulling && IsAnythingOffered);
    }

    /// <summary>The results, or the menus, come in place of the race.</summary>
    protected override void OnDisable() => QXInputModule.Current?.HardwareCursorVisibility = true;
}
