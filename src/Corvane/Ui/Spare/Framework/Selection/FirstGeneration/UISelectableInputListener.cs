namespace Corvane.Ui.Framework;

/// <summary>Gives a control keys and buttons of its own, which work while it is selected.</summary>
public sealed class UISelectableInputListener : QXSelectableInputListener;
