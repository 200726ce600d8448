using Corvane.Localisation;

namespace Corvane.Ui.Framework;

/// <summary>A message that a scene shows without any code: its texts, for the dialog <c>general_information</c> that is opened beside it.</summary>
public sealed class MessageParameters : GuiPageParameterComponent
{
    private readonly string m_title = "";
    private readonly string m_body = "";
    private readonly string m_button = "BUTTON_OK";

    public override GuiPageParameters PageParameters => new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(m_title),
        m_informationLabel = StringTable.GetString(m_body),
        m_positiveButtonLabel = StringTable.GetString(m_button),
    };
}
