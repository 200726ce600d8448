namespace Quillon;

/// <summary>Whether the older layers still count for a value.</summary>
public enum OperationAction { Continue, EarlyExit }
