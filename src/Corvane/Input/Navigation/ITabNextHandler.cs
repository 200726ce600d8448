/*
 * Called through EventHandlers.TabNextHandler when the tab-next input goes down.
 */
namespace Corvane.Input.Navigation;

public interface ITabNextHandler { void OnTabNext(BaseEventData eventData); }
