/*
 * Marks a field and carries the name of an icon.
 */
namespace Quillon.Editing;

public sealed class IconButtonAttribute(string iconName) : FieldAttribute { public string IconName => iconName; }
