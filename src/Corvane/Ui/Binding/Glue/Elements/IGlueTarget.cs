namespace Corvane.Ui.Binding;

/// <summary>Takes values from sources.</summary>
public interface IGlueTarget : IGlueElement
{
    /// <param name="source">Who gives values from now on.</param>
    /// <param name="index">For which of the inputs.</param>
    /// <param name="errors">Collects what does not fit; without a list it is logged.</param>
    void ConnectSource(IGlueSource source, int index, List<string>? errors);

    /// <summary>Comes when a source has changed.</summary>
    void Refresh();
}
