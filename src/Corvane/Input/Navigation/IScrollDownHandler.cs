/*
 * Receives ScrollEventData through EventHandlers.ScrollDownHandler, on a press and while held.
 */
namespace Corvane.Input.Navigation;

public interface IScrollDownHandler { void OnScrollDown(ScrollEventData eventData); }
