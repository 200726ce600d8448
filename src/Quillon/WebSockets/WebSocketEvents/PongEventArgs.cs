namespace Quillon.WebSockets;

/// <summary>The answer to a ping, with its bytes.</summary>
public readonly record struct PongEventArgs(byte[] Payload);
