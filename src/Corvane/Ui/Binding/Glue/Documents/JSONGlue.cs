namespace Corvane.Ui.Binding;

/// <summary>A glue graph as its document describes it.</summary>
public sealed class JSONGlue
{
    public List<JSONGlueElement> Sources = [];
    public List<JSONGlueElement> Nodes = [];
    public List<JSONGlueElement> Targets = [];

    /// <summary>Made in this order, in which values also run later.</summary>
    public List<JSONGlueConnection> Connections = [];
}
