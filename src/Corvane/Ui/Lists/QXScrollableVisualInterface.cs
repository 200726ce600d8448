namespace Corvane.Ui.Lists;

/// <summary>Is enabled while there is something to scroll on the list beside it, for whatever shows that.</summary>
public sealed class QXScrollableVisualInterface : Component;
