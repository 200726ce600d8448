/*
 * Hears of clicks; Toggle, for one, flips its state from here.
 */
namespace Engine;

public interface IPointerClickHandler { void OnPointerClick(PointerEventData eventData); }
