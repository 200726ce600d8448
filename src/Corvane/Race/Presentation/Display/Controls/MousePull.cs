using Corvane.Input.Steering;
using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>On a button of the race: the mouse may lie there from the press that began the race, so whoever pulls it from there steers. Clicks and fingers are the button's.</summary>
public sealed class MousePull : Component, IInitializePotentialDragHandler, IDragHandler, IDropHandler
{
    /// <summary>Nobody steers for so short a time.</summary>
    private const double SecondsOfClick = 0.2;

    /// <summary>Nor so little: a slow click slips no further than twice what counts as a slip in menus.</summary>
    private const double SecondsOfSlowClick = 0.3;

    public void OnInitializePotentialDrag(PointerEventData eventData) =>
        eventData.PointerDrag = Engine.Input.TouchedByFinger ? null : Scenes.FindComponent<TouchSteeringHelper>()?.SceneObject;

    /// <summary>Never comes, since the steering hears of the pull.</summary>
    public void OnDrag(PointerEventData eventData) { }

    /// <summary>Whoever clicks while the hand is still moving has pulled a little, too, and means the button all the same.</summary>
    public void OnDrop(PointerEventData eventData)
    {
        bool isSlip = Vector2.Distance(eventData.PressPosition, eventData.Position) <= 2 * eventData.EventSystem.DragThreshold;
        if (Time.UnscaledNow - eventData.ClickTime < (isSlip ? SecondsOfSlowClick : SecondsOfClick) && eventData.PressRaycast.OrNull()?.Transform.IsChildOf(Transform) == true)
        {
            GetComponentInChildren<QXButton>().OrNull()?.Press();
        }
    }
}
