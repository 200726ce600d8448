using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Tells the player an address to type in elsewhere.</summary>
internal static class LinkDialog
{
    /// <summary>Opens the address in the player's browser; where there is none, the player reads it. An empty one leads nowhere.</summary>
    public static void OpenOrShow(string address)
    {
        if (address.Length > 0 && !Application.OpenUrl(address))
        {
            Show(address);
        }
    }

    public static void Show(string address) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString("LABEL_TVOS_LINK_TITLE"),
        m_informationLabel = $"{StringTable.GetString("BODY_TVOS_LINK")}\n{address}",
        m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
    });
}
