namespace Quillon.WebSockets;

/// <summary>How a connection ended.</summary>
public readonly record struct CloseEventArgs(int Code, string? Reason);
