namespace Corvane.Input;

public interface ITooltipToggleHandler { void OnTooltipToggle(BaseEventData eventData); }
