/*
 * Hears that it was selected, when SelectedObject already names the new object.
 */
namespace Engine;

public interface ISelectHandler { void OnSelect(BaseEventData eventData); }
