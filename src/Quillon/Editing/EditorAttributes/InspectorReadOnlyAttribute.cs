/*
 * Marks a field without data; a reader can only test its presence.
 */
namespace Quillon.Editing;

public sealed class InspectorReadOnlyAttribute : FieldAttribute;
