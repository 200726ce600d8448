/*
 * Hears of navigation moves; ExecuteEvents.Move casts the record to AxisEventData before the call.
 */
namespace Engine;

public interface IMoveHandler { void OnMove(AxisEventData eventData); }
