using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>
/// Decides in a race whether the mouse's pointer is seen: while there is something to answer, and for a second after it was moved without steering.
/// Hands pull further than the window reaches: who lets go out there has the pointer back where he took the wheel, else his next press is another program's.
/// </summary>
public sealed class RacePointer : Component
{
    private const double SecondsSeen = 1;

    /// <summary>How far a hand slips that lets go of the wheel, as a share of the window's height.</summary>
    private const float Slip = 0.03f;

    private readonly SceneObject m_connectionLost = null!;
    private Vector2 m_place = Engine.Input.MousePosition;
    private Vector2 m_taken = Engine.Input.MousePosition;
    private double m_moved = double.NegativeInfinity;
    private bool m_isPulling;

    private bool IsAsked => !DialogSystem.Instance.Empty || OverlaySystem.Instance.Interruption != null || m_connectionLost.ActiveSelf;

    /// <summary>The loading screen has tips to turn over, and lessons can be skipped.</summary>
    private static bool IsAnythingOffered => GameFlow.Instance is { RaceLoadingInProgress: true } || FTUEManager.Instance?.IsAnyPhaseInProgress() == true;

    protected override void Update()
    {
        Vector2 place = Engine.Input.MousePosition;
        // its key may be up before all of a quick pull was seen
        Touch? hand = !Engine.Input.TouchedByFinger && Engine.Input.Touches is [var first, ..] ? first : null;
        m_taken = hand is { Phase: TouchPhase.Began, Position: var begin } ? begin : m_taken;
        bool wasPulling = m_isPulling, isAsked = IsAsked;
        m_isPulling = !isAsked && hand is { Phase: not (TouchPhase.Ended or TouchPhase.Canceled) } && ControlSystemManager.Instance is { Direction: not ControlSystemManager.SteeringDirection.None };
        if (m_isPulling)
        {
            m_place = place;
        }
        else if (wasPulling && !isAsked && hand is { Phase: TouchPhase.Ended, Position: var end } && end != Vector2.Clamp(end, default, new Vector2(Screen.Width, Screen.Height)))
        {
            m_place = m_taken;
            Engine.Input.PlaceMouse(m_taken);
        }
        else if (Vector2.Distance(place, m_place) > Slip * Screen.Height)
        {
            (m_place, m_moved) = (place, Time.UnscaledNow);
        }
        bool isLooking = ControlMapping.LastInputType == InputType.Mouse && !m_isPulling && (Time.UnscaledNow - m_moved < SecondsSeen || IsAnythingOffered);
        QXInputModule.Current?.HardwareCursorVisibility = isAsked || isLooking;
    }

    /// <summary>The results, or the menus, come in place of the race.</summary>
    protected override void OnDisable() => QXInputModule.Current?.HardwareCursorVisibility = true;
}
