/*
 * Marks a field and carries a text, returned as Postfix.
 */
namespace Quillon.Editing;

public sealed class PostfixAttribute(string postfix) : FieldAttribute { public string Postfix => postfix; }
