namespace Corvane.Screens.Developer;

/// <summary>Figures that are written together.</summary>
public sealed class QXProfilerLayoutDefinition
{
    private readonly string m_name = "";
    private readonly LayoutFormat m_format;
    private readonly QXProfilerDataDefinition[] m_dataDefinitionList = [];

    /// <summary>One value behind the name, two of them, or a line for each below it.</summary>
    public enum LayoutFormat { SingleValue, RelatedValues, ValueGroup }

    public string Name => m_name;

    public LayoutFormat Format => m_format;

    public IReadOnlyList<QXProfilerDataDefinition> DataDefinitionList => m_dataDefinitionList;
}
