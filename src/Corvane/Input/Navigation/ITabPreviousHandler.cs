/*
 * Called through EventHandlers.TabPreviousHandler when the tab-previous input goes down.
 */
namespace Corvane.Input.Navigation;

public interface ITabPreviousHandler { void OnTabPrevious(BaseEventData eventData); }
