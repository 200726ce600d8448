namespace Corvane.Input.Navigation;

/// <summary>Hears when the player changes to another kind of device.</summary>
public interface ILastInputTypeUpdateHandler { void OnLastInputTypeUpdate(LastInputTypeUpdateEventData eventData); }
