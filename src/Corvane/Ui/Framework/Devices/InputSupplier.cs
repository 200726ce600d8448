namespace Corvane.Ui.Framework;

/// <summary>Names an input for elements of the interface, which do not know those of the game.</summary>
public abstract class InputSupplier : DataAsset;
