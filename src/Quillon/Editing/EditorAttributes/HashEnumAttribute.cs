/*
 * Marks a field and carries a type, returned unchanged as EnumType.
 */
namespace Quillon.Editing;

public sealed class HashEnumAttribute(Type enumType) : FieldAttribute { public Type EnumType => enumType; }
