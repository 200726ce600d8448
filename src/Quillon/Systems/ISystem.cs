namespace Quillon;

/// <summary>Marks what the registry holds.</summary>
public interface ISystem;
