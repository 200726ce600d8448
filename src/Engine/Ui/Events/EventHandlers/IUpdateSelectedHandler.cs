namespace Engine;

/// <summary>Hears each frame that it is selected.</summary>
public interface IUpdateSelectedHandler { void OnUpdateSelected(BaseEventData eventData); }
