namespace Quillon;

/// <summary>Marks a property that is null in place of something destroyed, so that <c>?.</c> and <c>??</c> are enough for its callers.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AliveOrNullAttribute : Attribute;
