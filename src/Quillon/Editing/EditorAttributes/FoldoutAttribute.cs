/*
 * Marks a field without carrying data; only its presence counts.
 */
namespace Quillon.Editing;

public sealed class FoldoutAttribute : FieldAttribute;
