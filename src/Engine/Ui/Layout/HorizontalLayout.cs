namespace Engine;

/// <summary>Places elements from left to right.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);
