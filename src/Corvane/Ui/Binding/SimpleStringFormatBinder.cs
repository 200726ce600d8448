using Corvane.Localisation;

namespace Corvane.Ui.Binding;

/// <summary>Shows a text of the string table with up to five values in it, in the text on its object. The values are bound: <c>arg0="{#view.Level}"</c>.</summary>
public sealed class SimpleStringFormatBinder : Component
{
    private readonly string m_identifier = "";
    private readonly object?[] m_arguments = new object?[5];

    public object? Arg0 { get => m_arguments[0]; set => Set(0, value); }

    public object? Arg1 { get => m_arguments[1]; set => Set(1, value); }

    public object? Arg2 { get => m_arguments[2]; set => Set(2, value); }

    public object? Arg3 { get => m_arguments[3]; set => Set(3, value); }

    public object? Arg4 { get => m_arguments[4]; set => Set(4, value); }

    protected override void OnEnable()
    {
        StringTable.StringsTableHandlers += Refresh;
        Refresh();
    }

    protected override void OnDisable() => StringTable.StringsTableHandlers -= Refresh;

    private void Set(int place, object? value)
    {
        m_arguments[place] = value;
        if (IsActiveAndEnabled)
        {
            Refresh();
        }
    }

    private void Refresh() => GetComponent<Text>()!.Content = StringTable.GetString(m_identifier, m_arguments!);
}
