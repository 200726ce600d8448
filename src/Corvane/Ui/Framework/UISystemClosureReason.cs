namespace Corvane.Ui.Framework;

/// <summary>Why pages close: by the player's way through the menus, or at once, because everything around them goes.</summary>
public enum UISystemClosureReason { StandardClose, AppRestartClose }
