/*
 * Marks a field and hands its reader a type as PropType.
 */
namespace Quillon.Editing;

public sealed class BitMaskNonFlagsAttribute(Type propType) : FieldAttribute { public Type PropType => propType; }
