namespace Quillon.Graphs;

/// <summary>A user who stands in a scene.</summary>
public interface IGraphUserBehaviour
{
    Component Behaviour { get; }
}
