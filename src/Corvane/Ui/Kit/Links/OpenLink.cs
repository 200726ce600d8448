using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>Opens a web address in the player's browser: the one that is written here, or that of a text in the player's language.</summary>
public sealed class OpenLink : Component
{
    private readonly string m_url = "";
    private readonly string m_identifier = "";

    public void Action_OpenLink() => Application.OpenUrl(m_url.Length > 0 ? m_url : StringTable.GetString(m_identifier));
}
