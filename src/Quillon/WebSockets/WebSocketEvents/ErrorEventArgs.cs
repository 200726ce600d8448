namespace Quillon.WebSockets;

/// <summary>What went wrong; the code is that of the socket, or -1.</summary>
public readonly record struct ErrorEventArgs(ErrorType Type, int ErrorCode, string Message);
