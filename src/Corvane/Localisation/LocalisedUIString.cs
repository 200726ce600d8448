using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>Shows a text of the string table in the text on its object, in whatever language is installed.</summary>
public sealed class LocalisedUIString : Component
{
    private readonly string m_identifier = "";
    private Strings m_shown;

    public Strings Identifier
    {
        get => m_shown;
        set
        {
            m_shown = value;
            Refresh();
        }
    }

    protected override void Awake() => m_shown = StringTable.GetStringID(m_identifier);

    protected override void OnEnable()
    {
        StringTable.StringsTableHandlers += Refresh;
        Refresh();
    }

    protected override void OnDisable() => StringTable.StringsTableHandlers -= Refresh;

    /// <summary>An id without a text is seen by whoever tries the page.</summary>
    private void Refresh() => GetComponent<Text>()!.Content =
        StringTable.AreStringsLoaded && m_shown is not (0 or Strings.NONE) && !StringTable.StringExists(m_shown) ? "NO STRING_ID SET" : StringTable.GetString(m_shown);
}
