namespace Engine;

/// <summary>Places elements from top to bottom.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
