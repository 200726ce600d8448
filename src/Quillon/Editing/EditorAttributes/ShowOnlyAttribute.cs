/*
 * Marks a field by its presence alone and holds no data.
 */
namespace Quillon.Editing;

public sealed class ShowOnlyAttribute : FieldAttribute;
