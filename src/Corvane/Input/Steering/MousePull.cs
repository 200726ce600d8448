namespace Corvane.Input.Steering;

/// <summary>On a button of the race: the mouse may lie there from the press that began the race, so whoever pulls it from there steers. Clicks and fingers are the button's.</summary>
public sealed class MousePull : Component, IInitializePotentialDragHandler, IDragHandler
{
    public void OnInitializePotentialDrag(PointerEventData eventData) =>
        eventData.PointerDrag = Engine.Input.TouchedByFinger ? null : Scenes.FindComponent<TouchSteeringHelper>()?.SceneObject;

    /// <summary>Never comes, since the steering hears of the pull.</summary>
    public void OnDrag(PointerEventData eventData) { }
}
