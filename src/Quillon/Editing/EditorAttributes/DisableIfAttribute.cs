/*
 * Keeps a field visible but closes it while its conditions hold; the constructors only pass those
 * conditions to the base class.
 */
namespace Quillon.Editing;

public sealed class DisableIfAttribute : InspectorConditionalAttribute
{
    public DisableIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public DisableIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public DisableIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => true;
    /// <summary>
    /// The caller has joined the conditions already: met gives false, unmet true.
    /// </summary>
    public override bool ShouldEnable(bool conditionsMet) => !conditionsMet;
}
