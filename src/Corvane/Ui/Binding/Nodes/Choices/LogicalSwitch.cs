namespace Corvane.Ui.Binding;

/// <summary>Gives the result that belongs to the first case that matches. While none does, the last result stays.</summary>
public sealed class LogicalSwitch<T> : SwitchNode
{
    private readonly T m_anyMatch = default!;
    private readonly T m_matchFirst = default!;
    private readonly T m_matchSecond = default!;
    private readonly T m_matchThird = default!;
    private readonly T m_matchFourth = default!;
    private readonly T m_matchFifth = default!;
    private readonly T m_matchSixth = default!;

    public Bindable<T> Output { get; } = new();

    public Bindable<T> AnyMatchOutput { get; } = new();

    protected override void Refresh()
    {
        if (FindMatch() is >= 0 and var match)
        {
            AnyMatchOutput.Value = m_anyMatch;
            Output.Value = match switch
            {
                0 => m_matchFirst,
                1 => m_matchSecond,
                2 => m_matchThird,
                3 => m_matchFourth,
                4 => m_matchFifth,
                _ => m_matchSixth,
            };
        }
    }
}
