namespace Quillon;

/// <summary>How the layers of an id become one value.</summary>
public enum RetrievalOperation { Base, Latest, LogicalAnd, LogicalOr, Multiply, Addition }
