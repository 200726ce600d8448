namespace Corvane.Input;

public interface IScrollDownHandler { void OnScrollDown(ScrollEventData eventData); }
