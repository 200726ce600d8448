namespace Corvane.Input;

public interface ITabPreviousHandler { void OnTabPrevious(BaseEventData eventData); }
