using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Decides in a race whether the mouse's pointer is seen: while there is something to answer, and for a second after it was moved without steering.</summary>
public sealed class RacePointer : Component
{
    private const double SecondsSeen = 1;

    /// <summary>How far a hand slips that lets go of the wheel, as a share of the window's height.</summary>
    private const float Slip = 0.03f;

    private readonly SceneObject m_connectionLost = null!;
    private Vector2 m_place = Engine.Input.MousePosition;
    private double m_moved = double.NegativeInfinity;

    private bool IsAsked => !DialogSystem.Instance.Empty || OverlaySystem.Instance.Interruption != null || m_connectionLost.ActiveSelf;

    /// <summary>The loading screen has tips to turn over, and lessons can be skipped.</summary>
    private static bool IsAnythingOffered => GameFlow.Instance is { RaceLoadingInProgress: true } || FTUEManager.Instance?.IsAnyPhaseInProgress() == true;

    protected override void Update()
    {
        Vector2 place = Engine.Input.MousePosition;
        bool isAsked = IsAsked, isPulling = !isAsked && Engine.Input.GetKey(KeyCode.MouseLeft) && ControlSystemManager.Instance is { Direction: not ControlSystemManager.SteeringDirection.None };
        if (isPulling)
        {
            m_place = place;
        }
        else if (Vector2.Distance(place, m_place) > Slip * Screen.Height)
        {
            (m_place, m_moved) = (place, Time.UnscaledNow);
        }
        bool isLooking = ControlMapping.LastInputType == InputType.Mouse && !isPulling && (Time.UnscaledNow - m_moved < SecondsSeen || IsAnythingOffered);
        QXInputModule.Current?.HardwareCursorVisibility = isAsked || isLooking;
    }

    /// <summary>The results, or the menus, come in place of the race.</summary>
    protected override void OnDisable() => QXInputModule.Current?.HardwareCursorVisibility = true;
}
