/*
 * Holds layouts in the order in which they are written, and passes starting and stopping down to
 * them and on to their references. IsVisible says whether the group may be measured, IsActive
 * whether it has been started. Stopping leaves the visibility alone, so a stopped group can be
 * started again, while hiding it also stops it.
 */
using System.Text;
using static Corvane.Screens.Developer.QXProfilerLayoutDefinition;

namespace Corvane.Screens.Developer;

/// <summary>Figures that are shown and hidden together. Nothing is measured for a group that is hidden.</summary>
public sealed class QXProfilerGroup(string name, QXProfilerCategory category, bool isVisible)
{
    private readonly List<QXProfilerLayout> m_layoutList = [];

    public string Name => name;

    public QXProfilerCategory Category => category;

    public bool IsVisible { get; private set; } = isVisible;

    public bool IsActive { get; private set; }

    public IReadOnlyList<QXProfilerLayout> LayoutList => m_layoutList;

    public void AddData(QXProfilerLayoutDefinition definition, List<QXProfilerDataReference> references) =>
        m_layoutList.Add(new QXProfilerLayout(definition.Name, definition.Format, references));

    public void AddData(QXProfilerDataReference reference, string markerDisplayName)
    {
        m_layoutList.Add(new QXProfilerLayout(markerDisplayName, LayoutFormat.SingleValue, [reference]));
        // A figure that joins a running group would otherwise stay unmeasured until the next
        // start.
        if (IsActive)
        {
            reference.Start();
        }
    }

    public void RemoveData(string statsName)
    {
        // If a name occurs twice, the one added last goes. It is stopped before it is removed,
        // since its reference would otherwise stay active and keep the data measuring.
        if (m_layoutList.FindLast(layout => layout.Name == statsName) is { } layout)
        {
            layout.Stop();
            m_layoutList.Remove(layout);
        }
    }

    public void ToggleVisible(bool visible)
    {
        if (visible == IsVisible)
        {
            return;
        }
        // Has to be set before the start below, which does nothing while the group counts as
        // hidden.
        IsVisible = visible;
        if (visible)
        {
            StartGroupProfiling();
        }
        else
        {
            StopGroupProfiling();
        }
    }

    public void StartGroupProfiling()
    {
        if (IsVisible)
        {
            IsActive = true;
            m_layoutList.ForEach(static layout => layout.Start());
        }
    }

    public void StopGroupProfiling()
    {
        IsActive = false;
        m_layoutList.ForEach(static layout => layout.Stop());
    }

    public void AppendToString(StringBuilder text, bool appendOnlyActiveData)
    {
        if (IsVisible || !appendOnlyActiveData)
        {
            m_layoutList.ForEach(layout => layout.AppendFormattedValueToString(text, appendOnlyActiveData));
        }
    }
}
