namespace Quillon.Editing;

/// <summary>A field that names a class which must be of a type.</summary>
public sealed class ImplementsTypeAttribute(Type baseType) : FieldAttribute
{
    /// <summary>Whether a type can be made and is of the wanted one.</summary>
    public bool IsConstraintSatisfied(Type? type) => type is { IsVisible: true, IsClass: true, IsAbstract: false } && baseType.IsAssignableFrom(type);
}
