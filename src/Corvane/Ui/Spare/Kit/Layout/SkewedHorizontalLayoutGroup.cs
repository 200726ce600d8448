namespace Corvane.Ui.Kit;

/// <summary>Places elements from left to right, each a little higher or lower than the one before.</summary>
public sealed class SkewedHorizontalLayoutGroup() : SkewedLinearLayout(0);
