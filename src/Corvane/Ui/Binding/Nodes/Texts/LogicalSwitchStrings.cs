using Corvane.Localisation;

namespace Corvane.Ui.Binding;

/// <summary>Gives the text that belongs to the first case that matches. While none does, the last one stays.</summary>
public sealed class LogicalSwitchStrings : SwitchNode
{
    private readonly string m_anyMatch = "";
    private readonly string[] m_matches = [];

    public Bindable<string> Output { get; } = new("");

    public Bindable<string> AnyMatchOutput { get; } = new("");

    protected override void Refresh()
    {
        if (FindMatch() is >= 0 and var match)
        {
            AnyMatchOutput.Value = StringTable.GetString(m_anyMatch);
            Output.Value = StringTable.GetString(m_matches.ElementAtOrDefault(match) ?? "");
        }
    }
}
