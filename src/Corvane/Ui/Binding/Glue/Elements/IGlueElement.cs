namespace Corvane.Ui.Binding;

/// <summary>A part of a glue graph: it brings values in, works with them, or takes them out. Most have nothing to do when the graph is switched on or off.</summary>
public interface IGlueElement
{
    void Enable()
    {
    }

    void Disable()
    {
    }
}
