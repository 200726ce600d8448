namespace Quillon.Editing;

/// <summary>Marks what is exported in a file of its own.</summary>
public sealed class MultiExporterObjects : Component
{
    private readonly string m_suffix = "";

    public string Suffix => m_suffix;
}
