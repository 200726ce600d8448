/*
 * Hears that a drag ended, through ExecuteEvents.EndDrag, which casts the record to
 * PointerEventData.
 */
namespace Engine;

public interface IEndDragHandler { void OnEndDrag(PointerEventData eventData); }
