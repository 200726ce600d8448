namespace Corvane.Ui.Binding;

/// <summary>Makes one flag of up to six; those that are not connected do not count.</summary>
public abstract class FlagsNode : OutputNode<bool>
{
    private readonly BindReference<bool>[] m_inputs;

    protected FlagsNode() => m_inputs = [First, Second, Third, Fourth, Fifth, Sixth];

    public BindReference<bool> First { get; } = new();

    public BindReference<bool> Second { get; } = new();

    public BindReference<bool> Third { get; } = new();

    public BindReference<bool> Fourth { get; } = new();

    public BindReference<bool> Fifth { get; } = new();

    public BindReference<bool> Sixth { get; } = new();

    /// <summary>Whether one of the flags has this value.</summary>
    protected bool Has(bool value) => Array.Exists(m_inputs, input => input.IsSet && input.Value == value);
}
