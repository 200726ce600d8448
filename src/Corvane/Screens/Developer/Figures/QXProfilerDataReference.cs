/*
 * Lets one place switch a shared figure on and off without disturbing the others, by keeping its
 * own active and visible flags and passing only real changes on to the data.
 */
namespace Corvane.Screens.Developer;

/// <summary>A place at which a figure is shown.</summary>
public sealed class QXProfilerDataReference(QXProfilerData data)
{
    public string? DisplayName => data.DisplayName;

    public string? StatName => data.StatName;

    /// <summary>It is measured for this place.</summary>
    public bool IsActive { get; private set; } = data.IsActive;

    public bool IsVisible { get; private set; } = data.VisibleByDefault;

    public void Start()
    {
        // A hidden place starts nothing, even when its whole group is started.
        if (!IsActive && IsVisible)
        {
            IsActive = true;
            data.Start();
        }
    }

    public void Stop()
    {
        if (IsActive)
        {
            // Must be cleared before the call, because the data looks for references that are
            // still active and would otherwise find this one.
            IsActive = false;
            data.Stop();
        }
    }

    public void ToggleVisible(bool visible)
    {
        IsVisible = visible;
        if (visible)
        {
            Start();
        }
        else
        {
            Stop();
        }
    }

    public string ToFormattedString() => data.ToFormattedString();
}
