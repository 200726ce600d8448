/*
 * Hides a field while its conditions hold; the base class builds the list of conditions from the
 * constructor arguments.
 */
namespace Quillon.Editing;

public sealed class HideIfAttribute : InspectorConditionalAttribute
{
    public HideIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public HideIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public HideIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => !conditionsMet;
    /// <summary>
    /// A field that is shown is open too, so the conditions do not matter here.
    /// </summary>
    public override bool ShouldEnable(bool conditionsMet) => true;
}
