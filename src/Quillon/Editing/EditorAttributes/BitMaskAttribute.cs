/*
 * Marks a field and carries a type, returned unchanged as PropType.
 */
namespace Quillon.Editing;

public sealed class BitMaskAttribute(Type propType) : FieldAttribute { public Type PropType => propType; }
