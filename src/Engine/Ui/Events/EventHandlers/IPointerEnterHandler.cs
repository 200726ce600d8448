/*
 * Hears that the pointer came; ExitAndEnter tells inner objects before their parents.
 */
namespace Engine;

public interface IPointerEnterHandler { void OnPointerEnter(PointerEventData eventData); }
