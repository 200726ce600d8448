namespace Quillon.Graphs;

/// <summary>An update of a graph: the seconds that it covers, and what has set it off.</summary>
public readonly record struct GraphUpdateContext(float DeltaTime, GraphUpdateType UpdateType);
