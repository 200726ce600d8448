namespace Engine;

/// <summary>One number that a clip changes, such as "CanvasGroup.alpha", "localScale" or "Image.colour.a".</summary>
public sealed class AnimatedValue
{
    /// <summary>The path of an object below the one that plays; empty for that one itself.</summary>
    public string Target { get; set; } = "";

    /// <summary>A component's property, and a part of it if it has several; without a component the transform's. "active" shows and hides the object.</summary>
    public string Property { get; set; } = "";

    public AnimationCurve Curve { get; set; } = new();

    /// <summary>Whether the number is in degrees, so that half-way between two lies on the shorter side.</summary>
    internal bool IsAngle => Property.Contains("EulerAngles", StringComparison.OrdinalIgnoreCase);
}
