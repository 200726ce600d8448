namespace Corvane.Race.Net;

/// <summary>A message arrived that the session's state does not allow.</summary>
public sealed class SessionStateException(string message) : Exception(message);
