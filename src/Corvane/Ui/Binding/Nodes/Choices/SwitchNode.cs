namespace Corvane.Ui.Binding;

/// <summary>Looks which of up to six cases a value equals. Cases that are not connected equal nothing.</summary>
public abstract class SwitchNode : BinderNode
{
    private readonly BindReference[] m_cases;

    protected SwitchNode() => m_cases = [First, Second, Third, Fourth, Fifth, Sixth];

    public BindReference<object> Input { get; } = new();

    public BindReference<object> First { get; } = new();

    public BindReference<object> Second { get; } = new();

    public BindReference<object> Third { get; } = new();

    public BindReference<object> Fourth { get; } = new();

    public BindReference<object> Fifth { get; } = new();

    public BindReference<object> Sixth { get; } = new();

    /// <summary>The place of the first case that matches, or -1.</summary>
    protected int FindMatch()
    {
        object? input = Input.GetValue();
        return Array.FindIndex(m_cases, one => one.IsSet && Equals(input, one.GetValue()));
    }
}
