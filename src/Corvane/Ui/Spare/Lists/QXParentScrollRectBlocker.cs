namespace Corvane.Ui.Lists;

/// <summary>Keeps the lists around an element still while the player drags it.</summary>
public sealed class QXParentScrollRectBlocker : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>A touch still stops lists that glide.</summary>
    public void OnInitializePotentialDrag(PointerEventData eventData) =>
        ExecuteEvents.SendUp(Transform.Parent.OrNull()?.SceneObject, eventData, ExecuteEvents.InitializePotentialDrag);

    public void OnBeginDrag(PointerEventData eventData) { }

    public void OnDrag(PointerEventData eventData) { }

    public void OnEndDrag(PointerEventData eventData) { }
}
