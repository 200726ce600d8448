/*
 * Receives ScrollEventData through EventHandlers.ScrollUpHandler, on a press and while held.
 */
namespace Corvane.Input.Navigation;

public interface IScrollUpHandler { void OnScrollUp(ScrollEventData eventData); }
