/*
 * Marks a field and carries a height, returned as given.
 */
namespace Quillon.Editing;

public sealed class HorizontalLineAttribute(int height) : FieldAttribute { public int Height => height; }
