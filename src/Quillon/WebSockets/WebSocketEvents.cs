namespace Quillon.WebSockets;

/// <summary>At which step a connection failed.</summary>
public enum ErrorType { InitialConnect, SllHandshake, HandshakeWrite, BadHTTPStatus, NotSupported, BadHTTPHeader, BadFrame, CantWrite }

/// <summary>How a connection ended.</summary>
public readonly record struct CloseEventArgs(int Code, string? Reason);

/// <summary>What went wrong; the code is that of the socket, or -1.</summary>
public readonly record struct ErrorEventArgs(ErrorType Type, int ErrorCode, string Message);

/// <summary>A message received: text or bytes.</summary>
public readonly record struct MessageEventArgs(string? Message, byte[]? Data)
{
    public bool Binary => Data is not null;
}

/// <summary>Ends an attempt or a connection; its user hears of it as an event.</summary>
internal sealed class WebSocketException(ErrorType type, string message, int errorCode = -1) : Exception(message)
{
    public ErrorEventArgs Error => new(type, errorCode, Message);
}
