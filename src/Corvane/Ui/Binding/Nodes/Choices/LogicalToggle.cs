namespace Corvane.Ui.Binding;

/// <summary>Raises the flag of the first case that matches, and only that.</summary>
public sealed class LogicalToggle : SwitchNode
{
    public Bindable<bool> AnyMatch { get; } = new();

    public Bindable<bool> MatchFirst { get; } = new();

    public Bindable<bool> MatchSecond { get; } = new();

    public Bindable<bool> MatchThird { get; } = new();

    public Bindable<bool> MatchFourth { get; } = new();

    public Bindable<bool> MatchFifth { get; } = new();

    public Bindable<bool> MatchSixth { get; } = new();

    protected override void Refresh()
    {
        int match = FindMatch();
        (AnyMatch.Value, MatchFirst.Value, MatchSecond.Value, MatchThird.Value) = (match >= 0, match == 0, match == 1, match == 2);
        (MatchFourth.Value, MatchFifth.Value, MatchSixth.Value) = (match == 3, match == 4, match == 5);
    }
}
