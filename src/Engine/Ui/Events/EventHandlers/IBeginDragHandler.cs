/*
 * Hears that a drag begins; ProcessDrag sets Dragging only after this call.
 */
namespace Engine;

public interface IBeginDragHandler { void OnBeginDrag(PointerEventData eventData); }
