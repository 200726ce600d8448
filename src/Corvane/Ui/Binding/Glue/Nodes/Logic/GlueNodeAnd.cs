namespace Corvane.Ui.Binding;

/// <summary>Whether all flags are set.</summary>
public sealed class GlueNodeAnd() : GlueNodeGate(decides: false, decided: false);
