/*
 * Describes a group from which the manager builds a running one in Awake, taking over name,
 * category and first visibility.
 */
namespace Corvane.Screens.Developer;

/// <summary>A group of figures that developers show and hide together.</summary>
public sealed class QXProfilerGroupDefinition : DataAsset
{
    private readonly string m_groupName = "";
    private readonly QXProfilerCategory m_category;
    private readonly bool m_shownByDefault = true;
    private readonly QXProfilerLayoutDefinition[] m_dataDefinition = [];

    public string GroupName => m_groupName;

    public QXProfilerCategory Category => m_category;

    public bool ShownByDefault => m_shownByDefault;

    /// <summary>
    /// The order here is the order in which the layouts are added to the group and written.
    /// </summary>
    public IReadOnlyList<QXProfilerLayoutDefinition> DataLayout => m_dataDefinition;
}
