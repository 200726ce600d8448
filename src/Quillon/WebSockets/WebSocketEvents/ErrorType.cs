namespace Quillon.WebSockets;

/// <summary>At which step a connection failed.</summary>
public enum ErrorType { InitialConnect, SllHandshake, HandshakeWrite, BadHTTPStatus, NotSupported, BadHTTPHeader, BadFrame, CantWrite }
