namespace Quillon.Editing;

/// <summary>
/// Shows or opens a field depending on others. If all conditions must hold, each field is compared with the value in its place; if one is enough,
/// with every value.
/// </summary>
public abstract class InspectorConditionalAttribute : FieldAttribute
{
    protected InspectorConditionalAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames)
    {
        Comparison = comparison;
        ConditionalFields = comparison == ComparisonType.Any
            ? [.. from name in fieldNames from value in comparisonValues select new InspectorConditionalField(name, value)]
            : [.. fieldNames.Select((name, place) => place < comparisonValues.Length ? new InspectorConditionalField(name, comparisonValues[place]) : default)];
    }

    protected InspectorConditionalAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) =>
        (Comparison, ConditionalFields) = (comparison, Array.ConvertAll(fieldNames, name => new InspectorConditionalField(name, comparisonValue)));

    public InspectorConditionalField[] ConditionalFields { get; }
    public ComparisonType Comparison { get; }

    public abstract bool ShouldShow(bool conditionsMet);
    public abstract bool ShouldEnable(bool conditionsMet);
}
