namespace Corvane.Ui.Binding;

/// <summary>Leads the value of one element to an input of another.</summary>
public sealed class JSONGlueConnection
{
    public string Source = "";
    public string Target = "";
    public int SourceIndex;
}
