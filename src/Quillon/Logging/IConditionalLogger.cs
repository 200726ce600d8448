namespace Quillon;

/// <summary>Marks a category of messages that can be switched on and off by itself. Its key is its full name.</summary>
public interface IConditionalLogger;
