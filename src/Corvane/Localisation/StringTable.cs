using System.Globalization;
using ClientDataApi;
using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>Where all texts come from: those of one language, by the hash of their ids.</summary>
public sealed class StringTable : ComponentSingleton<StringTable>
{
    private Dictionary<int, LocalisedString>? m_strings;

    /// <summary>Comes when the texts of a language were installed.</summary>
    public static FastAction? StringsTableHandlers { get; set; }

    public static bool AreStringsLoaded => Instance.OrNull()?.m_strings is not null;

    /// <summary>The text of an id; empty when there is none.</summary>
    public static string GetString(Strings id) => Instance.OrNull()?.m_strings?.GetValueOrDefault((int)id)?.Content ?? "";

    /// <summary>The text with its numbers put in.</summary>
    public static string GetString(Strings id, params object[] arguments) => string.Format(CultureInfo.CurrentCulture, GetString(id), arguments);

    public static bool StringExists(Strings id) => Instance.OrNull()?.m_strings?.ContainsKey((int)id) == true;

    /// <summary>The id of a name, whatever its case.</summary>
    public static Strings GetStringID(string name) => (Strings)QXCRC32.GenerateInt(name);

    /// <summary>Takes the texts that came with the login.</summary>
    public void Event_OnReceivedLocalisationTable()
    {
        m_strings = [];
        foreach (LocalisedString? text in DataManager.LocalisationDefinitions?.StringTable?.Strings ?? [])
        {
            if (text?.Id is { } id)
            {
                m_strings[(int)GetStringID(id)] = text;
            }
        }
        StringsTableHandlers.Invoke();
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnReceivedLocalisationTable", this);
        Event_OnReceivedLocalisationTable();
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }
}
