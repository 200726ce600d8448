/*
 * Hears of movement during a drag; ProcessDrag sends nothing while Delta is zero.
 */
namespace Engine;

public interface IDragHandler { void OnDrag(PointerEventData eventData); }
