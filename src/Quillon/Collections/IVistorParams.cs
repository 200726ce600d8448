namespace Quillon.Collections;

/// <summary>What a kind of visit passes along.</summary>
public interface IVistorParams;
