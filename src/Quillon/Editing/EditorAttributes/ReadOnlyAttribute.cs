/*
 * Marks a field by its presence alone, with no settings.
 */
namespace Quillon.Editing;

public sealed class ReadOnlyAttribute : FieldAttribute;
