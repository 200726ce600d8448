using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>Shows a text of the string table in the text on its object, in whatever language is installed.</summary>
public sealed class LocalisedUIString : Component
{
    private readonly string m_identifier = "";
    private Strings? m_shown;

    public Strings Identifier
    {
        get => m_shown ?? 0;
        set
        {
            m_shown = value;
            Refresh();
        }
    }

    protected override void Awake()
    {
        m_shown ??= m_identifier.Length > 0 ? StringTable.GetStringID(m_identifier) : null;
        StringTable.StringsTableHandlers += Refresh;
    }

    protected override void OnEnable() => Refresh();

    protected override void OnDestroy() => StringTable.StringsTableHandlers -= Refresh;

    /// <summary>An id without a text is seen by whoever tries the page; without an id the text keeps what it has from elsewhere.</summary>
    private void Refresh()
    {
        if (m_shown is { } shown)
        {
            GetComponent<Text>()!.Content = StringTable.AreStringsLoaded && shown is not (0 or Strings.NONE) && !StringTable.StringExists(shown) ? "NO STRING_ID SET" : StringTable.GetString(shown);
        }
    }
}
