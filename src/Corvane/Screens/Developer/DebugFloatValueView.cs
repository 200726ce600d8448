namespace Corvane.Screens.Developer;

/// <summary>The same for a number with a fraction.</summary>
public sealed class DebugFloatValueView : DebugValueView<float>;
