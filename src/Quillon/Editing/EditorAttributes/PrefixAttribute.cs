/*
 * Marks a field and carries a text, returned as Prefix.
 */
namespace Quillon.Editing;

public sealed class PrefixAttribute(string prefix) : FieldAttribute { public string Prefix => prefix; }
