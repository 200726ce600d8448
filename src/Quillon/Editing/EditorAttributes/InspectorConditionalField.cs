namespace Quillon.Editing;

/// <summary>Holds when another field of the object has the value; without a value, when that field is true or set.</summary>
public readonly record struct InspectorConditionalField(string? FieldName, object? ComparisonValue = null);
