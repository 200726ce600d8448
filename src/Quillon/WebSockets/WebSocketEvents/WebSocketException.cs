namespace Quillon.WebSockets;

/// <summary>Ends an attempt or a connection; its user hears of it as an event.</summary>
internal sealed class WebSocketException(ErrorType type, string message, int errorCode = -1) : Exception(message)
{
    public ErrorEventArgs Error => new(type, errorCode, Message);
}
