using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Lets a control or an animation show a toast with a text of its own.</summary>
public sealed class GeneralFeedbackMessageHandler : Component
{
    private readonly Strings m_stringId;

    public void DisplayFeedbackMessage()
    {
        if (StringTable.GetString(m_stringId) is { Length: > 0 } message)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(message, pushMessageToFront: false);
        }
    }
}
