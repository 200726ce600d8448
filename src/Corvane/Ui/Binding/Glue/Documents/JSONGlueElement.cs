namespace Corvane.Ui.Binding;

/// <summary>An element of a graph: its class with the types that it works with, and what that class needs to know.</summary>
public sealed class JSONGlueElement
{
    public string Class = "";
    public string[] GenericArguments = [];

    /// <summary>By this text the connections name it.</summary>
    public string Guid = "";

    /// <summary>A document of its own.</summary>
    public string CtorArgs = "";
}
