/*
 * Hears that the pointer left; moving on to a child does not count as leaving.
 */
namespace Engine;

public interface IPointerExitHandler { void OnPointerExit(PointerEventData eventData); }
