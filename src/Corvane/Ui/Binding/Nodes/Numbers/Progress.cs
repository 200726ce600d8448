namespace Corvane.Ui.Binding;

/// <summary>How far it is from one time to another.</summary>
public sealed class Progress : BinderNode
{
    public BindReference<DateTime> StartTime { get; } = new();

    public BindReference<DateTime> EndTime { get; } = new();

    public BindReference<DateTime> CurrentTime { get; } = new();

    public Bindable<TimeSpan> ElapsedTime { get; } = new();

    public Bindable<TimeSpan> RemainingTime { get; } = new();

    /// <summary>From 0 to 1. Without a beginning it is 1 as soon as the end has come.</summary>
    public Bindable<float> ProgressAmount { get; } = new();

    protected override void Refresh()
    {
        DateTime now = CurrentTime.Value, end = EndTime.Value == default ? now : EndTime.Value, reached = now > end ? end : now;
        RemainingTime.Value = end - reached;
        if (StartTime.IsSet)
        {
            ElapsedTime.Value = reached - StartTime.Value;
        }
        TimeSpan whole = end - StartTime.Value;
        ProgressAmount.Value = !StartTime.IsSet || whole <= TimeSpan.Zero ? (now >= end ? 1 : 0) : (float)(ElapsedTime.Value / whole);
    }
}
