namespace Engine;

/// <summary>Copies of a component lead to the same object of this class; it is never copied with them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SharedByCopiesAttribute : Attribute;
