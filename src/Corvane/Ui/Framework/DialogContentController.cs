namespace Corvane.Ui.Framework;

/// <summary>Marks the panel of a dialog, with all that it shows.</summary>
public sealed class DialogContentController : Component;
