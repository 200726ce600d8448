/*
 * Holds marks whose constructor arguments come back unchanged through read-only properties, apart
 * from a colour and a type name that are put together here. Some marks derive straight from
 * Attribute; the others share GraphAttributeBase, so a reader can ask for that one type to get
 * them all. The marks act on nothing themselves and check none of their values.
 */
namespace Quillon.Graphs;

// How a graph editor lists, draws and edits classes and the fields of their arguments. Nothing in the game reads these.

/// <summary>The base of all marks on fields.</summary>
[AttributeUsage(AttributeTargets.All)]
public abstract class GraphAttributeBase : Attribute;

/// <summary>
/// Carries no data: its presence is the whole message.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GraphAutoNodeIgnoreAttribute : Attribute;

/// <summary>
/// Takes three numbers because an attribute argument must be a constant, which a Colour is not.
/// Alpha is fixed at 1.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GraphNodeColourAttribute(float r, float g, float b) : Attribute { public Colour Colour => new(r, g, b, 1); }

/// <summary>
/// The text is handed on as it is; its placeholders are not filled in here.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GraphNodeMenuFormatAttribute(string format) : Attribute { public string Format => format; }

[AttributeUsage(AttributeTargets.All)]
public sealed class GraphNodeDefaultNameAttribute(string defaultName) : Attribute { public string DefaultName => defaultName; }

[AttributeUsage(AttributeTargets.All)]
public sealed class GraphDisplayNameAttribute(string displayName) : Attribute { public string DisplayName => displayName; }

/// <summary>
/// Holds no text, unlike the display name and the tooltip.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GraphTitleSuffixAttribute : Attribute;

[AttributeUsage(AttributeTargets.All)]
public sealed class GraphTooltipAttribute(string tooltip) : Attribute { public string Tooltip => tooltip; }

/// <summary>
/// AttributeUsage is inherited from the base, so this can stand on any target, but only once on
/// each.
/// </summary>
public sealed class GraphHeaderAttribute(string label, bool afterProperty = false) : GraphAttributeBase { public string Label => label; public bool AfterProperty => afterProperty; }

public sealed class GraphHorizontalBreakAttribute(bool afterProperty = false) : GraphAttributeBase { public bool AfterProperty => afterProperty; }

/// <summary>
/// Without the second argument, AfterProperty is false, as in the header and the break.
/// </summary>
public sealed class GraphSpaceAttribute(int height, bool afterProperty = false) : GraphAttributeBase { public int Height => height; public bool AfterProperty => afterProperty; }

/// <summary>A field that names nodes of a type.</summary>
public abstract class GraphNodeTypeAttribute : GraphAttributeBase
{
    /// <summary>
    /// FullName has the namespace but no assembly, and puts a plus sign before the name of a nested
    /// type.
    /// </summary>
    protected GraphNodeTypeAttribute(Type type) => TargetNodeType = type.FullName!;

    /// <summary>
    /// For a type that the marked code cannot refer to. "A.B", "C" and "M" give "A.B.C, M"; a blank
    /// module gives "A.B.C".
    /// </summary>
    protected GraphNodeTypeAttribute(string space, string name, string module) => TargetNodeType = $"{space}.{name}" + (string.IsNullOrWhiteSpace(module) ? "" : $", {module}");

    /// <summary>
    /// Kept as text in both cases, so whoever reads it has to find the type.
    /// </summary>
    public string TargetNodeType { get; }

    /// <summary>
    /// Set as a named argument of the mark; false when left out.
    /// </summary>
    public bool IncludeChildren { get; init; }
}

public sealed class GraphNodeFocusAttribute : GraphNodeTypeAttribute
{
    public GraphNodeFocusAttribute(Type type) : base(type) { }
    public GraphNodeFocusAttribute(string space, string name, string module) : base(space, name, module) { }
}

public sealed class GraphNodePopupAttribute : GraphNodeTypeAttribute
{
    public GraphNodePopupAttribute(Type type) : base(type) { }
    public GraphNodePopupAttribute(string space, string name, string module) : base(space, name, module) { }
    /// <summary>
    /// Only the popup has this choice; the focus mark has just what the base offers.
    /// </summary>
    public bool IncludeInvisible { get; init; }
}

public sealed class GraphDefaultAttribute : GraphAttributeBase;

public sealed class GraphEnumFilterAttribute : GraphAttributeBase;

/// <summary>
/// Carries its enum type, whereas the filter mark above carries none.
/// </summary>
public sealed class GraphEnumPopupAttribute(Type enumType) : GraphAttributeBase { public Type EnumType => enumType; }

/// <summary>
/// The lower bound comes first; both are kept in the order given.
/// </summary>
public sealed class GraphSliderAttribute(float minimum, float maximum) : GraphAttributeBase { public float Minimum => minimum; public float Maximum => maximum; }

public sealed class GraphMinAttribute(float minimum) : GraphAttributeBase { public float Minimum => minimum; }

public sealed class GraphMaxAttribute(float maximum) : GraphAttributeBase { public float Maximum => maximum; }

/// <summary>
/// The name is plain text, so renaming the property must change it here too, unless nameof is used.
/// </summary>
public sealed class GraphShowIfAttribute(string propertyToCheck) : GraphAttributeBase { public string PropertyToCheck => propertyToCheck; }

/// <summary>
/// The value is boxed, so compare it with Equals: == on two objects compares references, and a
/// boxed int does not equal a boxed enum.
/// </summary>
public sealed class GraphShowIfEqualAttribute(string propertyToCheck, object visibleValue) : GraphAttributeBase { public string PropertyToCheck => propertyToCheck; public object VisibleValue => visibleValue; }

public sealed class GraphSystemPopupAttribute : GraphAttributeBase;

public sealed class GraphEngineObjectAttribute(Type engineObjectType) : GraphAttributeBase { public Type EngineObjectType => engineObjectType; }

/// <summary>
/// Unlike the mark above, this one can also ask for children, which are left out by default.
/// </summary>
public sealed class GraphEngineObjectPopupAttribute(Type engineObjectType, bool includeChildren = false) : GraphAttributeBase { public Type EngineObjectType => engineObjectType; public bool IncludeChildren => includeChildren; }

public sealed class GraphEngineSceneAttribute : GraphAttributeBase;

/// <summary>A field that names a graph, chosen from a list unless another field asks for typing.</summary>
public sealed class GraphPopupAttribute(Type graphType, string manualEntryFieldName = "") : GraphAttributeBase { public Type GraphType => graphType; public string ManualEntryFieldName => manualEntryFieldName; }

/// <summary>A field that names an element of the graph that another field names.</summary>
public sealed class GraphChildPopupAttribute(string fieldName, bool addDefaultEntry = false) : GraphAttributeBase { public string FieldName => fieldName; public bool AddDefaultEntry => addDefaultEntry; }
