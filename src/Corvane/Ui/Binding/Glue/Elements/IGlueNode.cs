namespace Corvane.Ui.Binding;

/// <summary>Makes a value of others: target and source in one.</summary>
public interface IGlueNode : IGlueTarget, IGlueSource;
