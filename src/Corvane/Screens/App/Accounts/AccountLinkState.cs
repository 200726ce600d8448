namespace Corvane.Screens.App;

/// <summary>How far the player has come with linking two devices.</summary>
public enum AccountLinkState { DeviceSelect, DeviceTypeSelect, LinkCodeDisplay, LinkCodeInput }
