namespace Engine;

/// <summary>Hears of a press that may become a drag.</summary>
public interface IInitializePotentialDragHandler { void OnInitializePotentialDrag(PointerEventData eventData); }
