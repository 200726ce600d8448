/*
 * Hears of a press through ExecuteEvents.PointerDown, as long as the component is active and
 * enabled.
 */
namespace Engine;

public interface IPointerDownHandler { void OnPointerDown(PointerEventData eventData); }
