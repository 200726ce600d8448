namespace Corvane.Ui.Binding;

/// <summary>Whether no flag is set.</summary>
public sealed class GlueNodeNor() : GlueNodeGate(decides: true, decided: false);
