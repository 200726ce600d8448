/*
 * Passes one fixed address to LinkDialog, either through OpenOrShow or through Show.
 */
namespace Corvane.Ui.Kit;

/// <summary>Leads to a web address.</summary>
public sealed class OpenURL : Component
{
    private readonly string m_url = "";

    public void LaunchLink() => LinkDialog.OpenOrShow(m_url);

    public void LaunchLinkAsWebView() => LinkDialog.Show(m_url);
}
