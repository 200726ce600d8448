namespace Corvane.Ui.Kit;

/// <summary>Places elements from top to bottom, each a little further to the side than the one before.</summary>
public sealed class SkewedVerticalLayoutGroup() : SkewedLinearLayout(1);
