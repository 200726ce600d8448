namespace Corvane.Ui.Binding;

/// <summary>Whether a flag is not set.</summary>
public sealed class GlueNodeNand() : GlueNodeGate(decides: false, decided: true);
