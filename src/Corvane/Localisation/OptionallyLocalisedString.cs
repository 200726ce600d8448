using System.Globalization;
using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>A text that was written down, or one of the string table, with further such texts put into it.</summary>
public sealed class OptionallyLocalisedString
{
    private readonly string m_content = "";
    private readonly Strings m_stringID;
    private readonly List<OptionallyLocalisedString> m_parameters = [];

    public OptionallyLocalisedString(string text, bool inStringTable)
    {
        if (inStringTable)
        {
            m_stringID = StringTable.GetStringID(text);
        }
        else
        {
            m_content = text;
        }
    }

    public OptionallyLocalisedString(Strings stringID) => m_stringID = stringID;

    public bool HasContent => m_content.Length > 0 || m_stringID is not (0 or Strings.NONE);

    /// <summary>Puts a text into the next free place, and returns it.</summary>
    public OptionallyLocalisedString AddParameter(OptionallyLocalisedString parameter)
    {
        m_parameters.Add(parameter);
        return parameter;
    }

    public OptionallyLocalisedString AddParameter(string text, bool inStringTable) => AddParameter(new OptionallyLocalisedString(text, inStringTable));

    /// <summary>The text as the player reads it. When its places do not fit, they stay as they are.</summary>
    public override string ToString()
    {
        string format = m_content.Length > 0 ? m_content : StringTable.GetString(m_stringID);
        if (m_parameters.Count == 0)
        {
            return format;
        }
        try
        {
            return string.Format(CultureInfo.CurrentCulture, format, [.. m_parameters]);
        }
        catch (FormatException)
        {
            return format;
        }
    }
}
