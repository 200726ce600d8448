namespace Quillon.Graphs;

/// <summary>A definition: other files that come before it, and graphs.</summary>
public abstract class GraphFile<TRecord>
{
    /// <summary>Their paths, from the folder of this file on.</summary>
    public string[]? Includes;

    /// <summary>For the graph editor.</summary>
    public ViewMetadata? ViewMetadata;

    internal abstract TRecord[]? Graphs { get; }
}
