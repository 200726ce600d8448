/*
 * Hears of a cancel through ExecuteEvents.Cancel, which passes the base record on without a cast.
 */
namespace Engine;

public interface ICancelHandler { void OnCancel(BaseEventData eventData); }
