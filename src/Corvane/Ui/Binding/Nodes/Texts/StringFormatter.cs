using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>Fills a text with up to six values: {0} is the first.</summary>
public sealed class StringFormatter : OutputNode<string>
{
    private readonly object?[] m_arguments = new object?[6];

    public BindReference<string> String { get; } = new();

    public BindReference<object> Arg1 { get; } = new();

    public BindReference<object> Arg2 { get; } = new();

    public BindReference<object> Arg3 { get; } = new();

    public BindReference<object> Arg4 { get; } = new();

    public BindReference<object> Arg5 { get; } = new();

    public BindReference<object> Arg6 { get; } = new();

    protected override string Calculate()
    {
        (m_arguments[0], m_arguments[1], m_arguments[2]) = (Arg1.GetValue(), Arg2.GetValue(), Arg3.GetValue());
        (m_arguments[3], m_arguments[4], m_arguments[5]) = (Arg4.GetValue(), Arg5.GetValue(), Arg6.GetValue());
        return string.Format(CultureInfo.CurrentCulture, String.Value, m_arguments);
    }
}
