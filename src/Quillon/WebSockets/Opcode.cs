namespace Quillon.WebSockets;

/// <summary>What a frame is for.</summary>
internal enum Opcode { Invalid = -1, Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 }
