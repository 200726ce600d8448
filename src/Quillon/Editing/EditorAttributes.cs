/*
 * Describes limits, conditions, buttons and looks of fields as attributes. All of them derive from
 * FieldAttribute, so they fit on fields only, and a field takes at most one of each kind. The
 * vector attributes clamp a value handed to them. The conditional ones turn their constructor
 * arguments into a list of InspectorConditionalField; whoever reads it tests the entries, joins
 * the results as Comparison says and passes the outcome to ShouldShow and ShouldEnable, in which
 * the four subclasses differ. The others mostly just hold settings.
 */
namespace Quillon.Editing;

// How an editor would show the fields of components and assets. Nothing in the game reads these.

[AttributeUsage(AttributeTargets.Field)] public abstract class FieldAttribute : Attribute;

/// <summary>
/// Raises each component to its own minimum: with a minimum of (0, 1), the value (-2, 5) becomes
/// (0, 5).
/// </summary>
public sealed class Vector2MinAttribute(Vector2 minimum) : FieldAttribute
{
    /// <summary>
    /// An attribute argument must be a constant, a typeof or an array of these, which a Vector2 is
    /// not, so this is the constructor that can be written on a field. The number goes into both
    /// components.
    /// </summary>
    public Vector2MinAttribute(float minimum) : this(new Vector2(minimum)) { }
    /// <summary>
    /// MaxNumber prefers a number to NaN, so a NaN component comes out as the minimum, where Max
    /// would pass the NaN on.
    /// </summary>
    public Vector2 ClampValue(Vector2 value) => Vector2.MaxNumber(value, minimum);
}

public sealed class Vector3MinAttribute(Vector3 minimum) : FieldAttribute
{
    public Vector3MinAttribute(float minimum) : this(new Vector3(minimum)) { }
    public Vector3 ClampValue(Vector3 value) => Vector3.MaxNumber(value, minimum);
}

public sealed class Vector4MinAttribute(Vector4 minimum) : FieldAttribute
{
    public Vector4MinAttribute(float minimum) : this(new Vector4(minimum)) { }
    public Vector4 ClampValue(Vector4 value) => Vector4.MaxNumber(value, minimum);
}

/// <summary>
/// Keeps each component between two limits, both included: with 0 and 1, (-0.5, 2) becomes (0, 1).
/// </summary>
public sealed class Vector2RangeAttribute(Vector2 minimum, Vector2 maximum) : FieldAttribute
{
    public Vector2RangeAttribute(float minimum, float maximum) : this(new Vector2(minimum), new Vector2(maximum)) { }
    /// <summary>
    /// The lower limit goes first because MaxNumber replaces NaN by the minimum, while Min would
    /// keep it. The upper limit goes last, so it wins wherever the minimum is the greater of the
    /// two.
    /// </summary>
    public Vector2 ClampValue(Vector2 value) => Vector2.Min(Vector2.MaxNumber(value, minimum), maximum);
}

public sealed class Vector3RangeAttribute(Vector3 minimum, Vector3 maximum) : FieldAttribute
{
    public Vector3RangeAttribute(float minimum, float maximum) : this(new Vector3(minimum), new Vector3(maximum)) { }
    public Vector3 ClampValue(Vector3 value) => Vector3.Min(Vector3.MaxNumber(value, minimum), maximum);
}

public sealed class Vector4RangeAttribute(Vector4 minimum, Vector4 maximum) : FieldAttribute
{
    public Vector4RangeAttribute(float minimum, float maximum) : this(new Vector4(minimum), new Vector4(maximum)) { }
    /// <summary>
    /// With limits of 0 and 1, (-1, 0.5, 3, 1) becomes (0, 0.5, 1, 1).
    /// </summary>
    public Vector4 ClampValue(Vector4 value) => Vector4.Min(Vector4.MaxNumber(value, minimum), maximum);
}

/// <summary>A button beside a field or in its place, which the object hears as an <see cref="IButtonReceiver"/>.</summary>
public sealed class ButtonAttribute(bool replaceField = false, string? buttonText = null) : FieldAttribute
{
    public bool ReplaceField => replaceField;
    /// <summary>
    /// Null when no text was given; the caption is then up to whoever draws the button.
    /// </summary>
    public string? ButtonText => buttonText;
}

/// <summary>
/// The field name lets one object with several buttons tell them apart.
/// </summary>
public interface IButtonReceiver
{
    /// <summary>Comes when the button of a field was pressed.</summary>
    void OnButtonClick(string fieldName);
}

/// <summary>Whether all conditions must hold, or one.</summary>
public enum ComparisonType { All, Any }

/// <summary>Holds when another field of the object has the value; without a value, when that field is true or set.</summary>
public readonly record struct InspectorConditionalField(string? FieldName, object? ComparisonValue = null);

/// <summary>
/// Shows or opens a field depending on others. If all conditions must hold, each field is compared with the value in its place; if one is enough,
/// with every value.
/// </summary>
public abstract class InspectorConditionalAttribute : FieldAttribute
{
    protected InspectorConditionalAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames)
    {
        Comparison = comparison;
        // Any crosses names with values: a, b and 1, 2 give (a, 1), (a, 2), (b, 1), (b, 2), and no
        // values give no conditions. All pairs by place: a, b and 1, 2 give (a, 1), (b, 2). Values
        // beyond the last name are dropped, and a name beyond the last value becomes a default
        // entry whose FieldName is null.
        ConditionalFields = comparison == ComparisonType.Any
            ? [.. from name in fieldNames from value in comparisonValues select new InspectorConditionalField(name, value)]
            : [.. fieldNames.Select((name, place) => place < comparisonValues.Length ? new InspectorConditionalField(name, comparisonValues[place]) : default)];
    }

    /// <summary>
    /// Compares every field with the same value, whichever comparison is chosen, so there is one
    /// entry for each name.
    /// </summary>
    protected InspectorConditionalAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) =>
        (Comparison, ConditionalFields) = (comparison, Array.ConvertAll(fieldNames, name => new InspectorConditionalField(name, comparisonValue)));

    /// <summary>
    /// Built once in the constructor; the array itself is handed out, so writing into it changes
    /// the attribute.
    /// </summary>
    public InspectorConditionalField[] ConditionalFields { get; }
    public ComparisonType Comparison { get; }

    /// <summary>
    /// The caller works out conditionsMet from ConditionalFields and Comparison; a subclass passes
    /// it on, negates it or ignores it.
    /// </summary>
    public abstract bool ShouldShow(bool conditionsMet);
    public abstract bool ShouldEnable(bool conditionsMet);
}

public sealed class ShowIfAttribute : InspectorConditionalAttribute
{
    public ShowIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    /// <summary>
    /// A string[] converts to object[] and so picks the constructor above; an int[] does not and
    /// arrives here as one single value.
    /// </summary>
    public ShowIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    /// <summary>
    /// With one field, All and Any come to the same.
    /// </summary>
    public ShowIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => conditionsMet;
    public override bool ShouldEnable(bool conditionsMet) => true;
}

/// <summary>
/// The reverse of ShowIfAttribute: conditions that are met hide the field.
/// </summary>
public sealed class HideIfAttribute : InspectorConditionalAttribute
{
    public HideIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public HideIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public HideIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => !conditionsMet;
    public override bool ShouldEnable(bool conditionsMet) => true;
}

/// <summary>
/// Conditions decide only whether the field is open; it stays visible either way.
/// </summary>
public sealed class EnableIfAttribute : InspectorConditionalAttribute
{
    public EnableIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public EnableIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public EnableIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => true;
    public override bool ShouldEnable(bool conditionsMet) => conditionsMet;
}

public sealed class DisableIfAttribute : InspectorConditionalAttribute
{
    public DisableIfAttribute(ComparisonType comparison, object?[] comparisonValues, string[] fieldNames) : base(comparison, comparisonValues, fieldNames) { }
    public DisableIfAttribute(ComparisonType comparison, object? comparisonValue, string[] fieldNames) : base(comparison, comparisonValue, fieldNames) { }
    public DisableIfAttribute(string fieldName, object? comparisonValue = null) : base(ComparisonType.All, comparisonValue, [fieldName]) { }
    public override bool ShouldShow(bool conditionsMet) => true;
    public override bool ShouldEnable(bool conditionsMet) => !conditionsMet;
}

/// <summary>
/// From here to TagAttribute the attributes carry no data, so a reader can only ask whether a field
/// has them.
/// </summary>
public sealed class FoldoutAttribute : FieldAttribute;
public sealed class InspectorReadOnlyAttribute : FieldAttribute;
public sealed class ReadOnlyAttribute : FieldAttribute;
public sealed class ShowOnlyAttribute : FieldAttribute;
public sealed class TagAttribute : FieldAttribute;
public sealed class HorizontalLineAttribute(int height) : FieldAttribute { public int Height => height; }
public sealed class IconButtonAttribute(string iconName) : FieldAttribute { public string IconName => iconName; }
public sealed class PrefixAttribute(string prefix) : FieldAttribute { public string Prefix => prefix; }
public sealed class PostfixAttribute(string postfix) : FieldAttribute { public string Postfix => postfix; }

/// <summary>
/// This and the next two keep the Type given with typeof as it is; the constructors do not test
/// whether it is an enum.
/// </summary>
public sealed class BitMaskAttribute(Type propType) : FieldAttribute { public Type PropType => propType; }
public sealed class BitMaskNonFlagsAttribute(Type propType) : FieldAttribute { public Type PropType => propType; }
public sealed class HashEnumAttribute(Type enumType) : FieldAttribute { public Type EnumType => enumType; }

/// <summary>A field that names a class which must be of a type.</summary>
public sealed class ImplementsTypeAttribute(Type baseType) : FieldAttribute
{
    /// <summary>Whether a type can be made and is of the wanted one.</summary>
    public bool IsConstraintSatisfied(Type? type) => type is { IsVisible: true, IsClass: true, IsAbstract: false } && baseType.IsAssignableFrom(type);
}

/// <summary>The columns of a dictionary: which members of a pair they show, and the share of the key's one.</summary>
public sealed class SerializableDictionaryAttribute(float keyValueWidthRatio = SerializableDictionaryAttribute.KeyValueDefaultWidthRatio) : FieldAttribute
{
    /// <summary>
    /// Has to be a const to serve as the default of the constructor's parameter.
    /// </summary>
    public const float KeyValueDefaultWidthRatio = 0.4f;

    /// <summary>
    /// The initializers run first, so ValueProperty holds "m_value" until this body replaces it.
    /// Without a ratio this constructor takes 0.3, not the 0.4 of the other one.
    /// </summary>
    public SerializableDictionaryAttribute(string valueProperty, float keyValueWidthRatio = 0.3f) : this(keyValueWidthRatio) => ValueProperty = valueProperty;

    /// <summary>
    /// The setters allow named arguments in the attribute, which are applied after the constructor
    /// and so override what it set.
    /// </summary>
    public float KeyValueWidthRatio { get; set; } = keyValueWidthRatio;
    public string KeyProperty { get; set; } = "m_key";
    public string ValueProperty { get; set; } = "m_value";
}
