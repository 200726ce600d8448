namespace ContentBuilder.Records;

/// <summary>A mistake in a source file; the message begins with file and line.</summary>
internal sealed class SourceException(string message) : Exception(message);
