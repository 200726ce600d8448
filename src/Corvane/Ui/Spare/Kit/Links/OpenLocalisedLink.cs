using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>Leads to a web address that differs between languages.</summary>
public sealed class OpenLocalisedLink : Component
{
    private readonly string m_identifier = "";

    public void Action_OpenLink() => LinkDialog.Show(StringTable.GetString(m_identifier));

    public void Action_ForceBrowserOpenLink() => LinkDialog.OpenOrShow(StringTable.GetString(m_identifier));
}
