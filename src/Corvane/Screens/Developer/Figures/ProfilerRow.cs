using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>Something that developers switch on and off.</summary>
public sealed class ProfilerRow : Component
{
    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> IsShown { get; } = new();

    public Bindable<bool> IsOn { get; } = new();

    /// <summary>There are single figures to choose from.</summary>
    public Bindable<bool> HasMore { get; } = new();

    public void Show(string label, bool isOn, bool hasMore) => (Label.Value, IsOn.Value, HasMore.Value, IsShown.Value) = (label, isOn, hasMore, true);
}
