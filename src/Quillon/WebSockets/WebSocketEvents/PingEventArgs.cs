namespace Quillon.WebSockets;

/// <summary>The other side wants to know whether somebody is there. The client has answered with the same bytes.</summary>
public readonly record struct PingEventArgs(byte[] Payload);
