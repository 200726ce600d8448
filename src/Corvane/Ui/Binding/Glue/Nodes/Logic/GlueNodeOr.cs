namespace Corvane.Ui.Binding;

/// <summary>Whether a flag is set.</summary>
public sealed class GlueNodeOr() : GlueNodeGate(decides: true, decided: true);
