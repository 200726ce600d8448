namespace Engine;

/// <summary>Hears that a drag ended over it.</summary>
public interface IDropHandler { void OnDrop(PointerEventData eventData); }
