/*
 * Hears of a release, or that a drag on another object ended the press.
 */
namespace Engine;

public interface IPointerUpHandler { void OnPointerUp(PointerEventData eventData); }
