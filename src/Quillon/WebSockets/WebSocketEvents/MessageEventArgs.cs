namespace Quillon.WebSockets;

/// <summary>A message received: text or bytes.</summary>
public readonly record struct MessageEventArgs(string? Message, byte[]? Data)
{
    public bool Binary => Data is not null;
}
