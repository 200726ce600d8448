/*
 * Hears that the selection leaves it, while SelectedObject still names the old object.
 */
namespace Engine;

public interface IDeselectHandler { void OnDeselect(BaseEventData eventData); }
