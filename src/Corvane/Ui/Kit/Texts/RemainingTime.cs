using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>What is left of a time, in words. The text is made anew only when it has become another one.</summary>
public sealed class RemainingTime
{
    private (Strings Text, long Seconds) m_shown;
    private string m_words = "";

    /// <summary>Puts the time into a text such as "Ends in {0}".</summary>
    public string Write(Strings text, TimeSpan left)
    {
        long seconds = Math.Max(1, (long)left.TotalSeconds);
        if (m_shown != (text, seconds))
        {
            m_shown = (text, seconds);
            string time = TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
            m_words = text == Strings.NONE ? time : StringTable.GetString(text, time);
        }
        return m_words;
    }

    /// <summary>The same without words around it.</summary>
    public string Write(TimeSpan left) => Write(Strings.NONE, left);
}
