namespace Quillon;

/// <summary>Names one layer of a <see cref="StackableData"/> by its identity.</summary>
public sealed class StackableDataHandle;
