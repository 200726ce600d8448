/*
 * Hears of scrolling; the amount is in the ScrollDelta of the record.
 */
namespace Engine;

public interface IScrollHandler { void OnScroll(PointerEventData eventData); }
