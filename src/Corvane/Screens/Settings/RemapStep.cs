namespace Corvane.Screens.Settings;

/// <summary>One of the controls that are being changed: done, asked for now, or still to come.</summary>
public sealed class RemapStep : Component
{
    public Bindable<bool> IsDone { get; } = new();

    public Bindable<bool> IsAsked { get; } = new();

    public Bindable<bool> IsNext { get; } = new();

    /// <summary>What is still to come waits in the background.</summary>
    public Bindable<float> Opacity { get; } = new();

    /// <param name="place">How many controls are asked for before this one; less than 0 when it is through.</param>
    public void Show(int place) => (IsDone.Value, IsAsked.Value, IsNext.Value, Opacity.Value) = (place < 0, place == 0, place > 0, place > 0 ? 0.5f : 1);
}
