/*
 * Called through EventHandlers.TooltipToggleHandler on a press; the data carries no on-or-off
 * state.
 */
namespace Corvane.Input.Navigation;

public interface ITooltipToggleHandler { void OnTooltipToggle(BaseEventData eventData); }
