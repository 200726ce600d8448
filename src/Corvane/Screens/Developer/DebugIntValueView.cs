namespace Corvane.Screens.Developer;

/// <summary>The same for a whole number.</summary>
public sealed class DebugIntValueView : DebugValueView<int>;
