/*
 * Shows a field only while its conditions hold; the base class builds the list of conditions from
 * the constructor arguments.
 */
namespace Quillon.Editing;

public sealed class ShowIfAttribute : InspectorConditionalAttribute
{
    public ShowIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public ShowIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public ShowIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => conditionsMet;
    /// <summary>
    /// The conditions decide on visibility alone, so a shown field is open too.
    /// </summary>
    public override bool ShouldEnable(bool conditionsMet) => true;
}
