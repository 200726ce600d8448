using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Shows a text that ships with the game, such as the licences of others.</summary>
public sealed class OpenTextFile : Component
{
    private readonly string m_pathToFile = "";
    private readonly string m_title = "BUTTON_SETTINGS_LICENSES";

    /// <summary>A text that cannot be read is told of in the log, and opens nothing.</summary>
    public void Action_OpenLink()
    {
        try
        {
            Dialogs.Ask(new DialogGeneralInformationParameters
            {
                m_title = StringTable.GetString(m_title),
                m_informationLabel = File.ReadAllText(Path.Combine(Paths.Shipped, m_pathToFile)),
                m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            });
        }
        catch (IOException failure)
        {
            QXOutput.LogException(failure, this);
        }
    }
}
