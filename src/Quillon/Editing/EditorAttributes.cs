namespace Quillon.Editing;

// How an editor would show the fields of components and assets. Nothing in the game reads these.

[AttributeUsage(AttributeTargets.Field)] public abstract class FieldAttribute : Attribute;

public sealed class Vector2MinAttribute(float minimum) : FieldAttribute { public Vector2 ClampValue(Vector2 value) => Vector2.Max(value, new Vector2(minimum)); }
public sealed class Vector3MinAttribute(float minimum) : FieldAttribute { public Vector3 ClampValue(Vector3 value) => Vector3.Max(value, new Vector3(minimum)); }
public sealed class Vector4MinAttribute(float minimum) : FieldAttribute { public Vector4 ClampValue(Vector4 value) => Vector4.Max(value, new Vector4(minimum)); }
public sealed class Vector2RangeAttribute(float minimum, float maximum) : FieldAttribute { public Vector2 ClampValue(Vector2 value) => Vector2.Min(Vector2.Max(value, new Vector2(minimum)), new Vector2(maximum)); }
public sealed class Vector3RangeAttribute(float minimum, float maximum) : FieldAttribute { public Vector3 ClampValue(Vector3 value) => Vector3.Min(Vector3.Max(value, new Vector3(minimum)), new Vector3(maximum)); }
public sealed class Vector4RangeAttribute(float minimum, float maximum) : FieldAttribute { public Vector4 ClampValue(Vector4 value) => Vector4.Min(Vector4.Max(value, new Vector4(minimum)), new Vector4(maximum)); }

public sealed class ButtonAttribute(bool replaceField = false, string? buttonText = null) : FieldAttribute { public (bool ReplaceField, string? ButtonText) Look => (replaceField, buttonText); }
public sealed class ShowIfAttribute(string fieldName, object? comparisonValue = null) : FieldAttribute { public (string, object?) Condition => (fieldName, comparisonValue); }
public sealed class HideIfAttribute(string fieldName, object? comparisonValue = null) : FieldAttribute { public (string, object?) Condition => (fieldName, comparisonValue); }
public sealed class EnableIfAttribute(string fieldName, object? comparisonValue = null) : FieldAttribute { public (string, object?) Condition => (fieldName, comparisonValue); }
public sealed class DisableIfAttribute(string fieldName, object? comparisonValue = null) : FieldAttribute { public (string, object?) Condition => (fieldName, comparisonValue); }

public sealed class FoldoutAttribute : FieldAttribute;
public sealed class InspectorReadOnlyAttribute : FieldAttribute;
public sealed class ReadOnlyAttribute : FieldAttribute;
public sealed class ShowOnlyAttribute : FieldAttribute;
public sealed class TagAttribute : FieldAttribute;
public sealed class HorizontalLineAttribute(int height) : FieldAttribute { public int Height => height; }
public sealed class IconButtonAttribute(string iconName) : FieldAttribute { public string IconName => iconName; }
public sealed class PrefixAttribute(string prefix) : FieldAttribute { public string Prefix => prefix; }
public sealed class PostfixAttribute(string postfix) : FieldAttribute { public string Postfix => postfix; }
