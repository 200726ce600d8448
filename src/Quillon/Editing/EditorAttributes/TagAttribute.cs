/*
 * Marks a field and holds no data of its own.
 */
namespace Quillon.Editing;

public sealed class TagAttribute : FieldAttribute;
