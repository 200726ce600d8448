namespace Quillon;

/// <summary>The category of what the registry says of itself.</summary>
public sealed class ProcessManagerLogger : IConditionalLogger;
