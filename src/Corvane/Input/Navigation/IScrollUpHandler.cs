namespace Corvane.Input;

public interface IScrollUpHandler { void OnScrollUp(ScrollEventData eventData); }
