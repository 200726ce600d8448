namespace Quillon.Graphs;

/// <summary>A machine or a tree: built once, and shared by all who run through it.</summary>
public interface IGraph
{
    DynamicIdentifier Id { get; }
}
