namespace Quillon.Editing;

// How an editor would show the fields of components and assets. Nothing in the game reads these.

[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldAttribute : Attribute;
