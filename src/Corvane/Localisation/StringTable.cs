using System.Globalization;
using ClientDataApi;
using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>Where all texts come from: those of one language, by the hash of their ids.</summary>
public sealed class StringTable : ComponentSingleton<StringTable>
{
    /// <summary>Writes a change with its sign: +5, -3, 0.</summary>
    public const string PlusOrMinusNoDecimalFormat = "{0:+0;-0;0}";

    private Dictionary<int, LocalisedString>? m_strings;
    private LanguageDefinition[] m_supportedLanguages = [];

    /// <summary>Comes when the texts of a language were installed.</summary>
    public static FastAction? StringsTableHandlers { get; set; }

    /// <summary>The texts that came with the last login, also for a table that wakes later.</summary>
    public static LocalisationDefinitions? Received { get; set; }

    public static bool AreStringsLoaded => Instance.OrNull()?.m_strings is not null;

    /// <summary>The text of an id; empty when there is none.</summary>
    public static string GetString(Strings id) => Instance.OrNull()?.m_strings?.GetValueOrDefault((int)id)?.Content ?? "";

    /// <summary>The text with its numbers put in. One whose places do not fit, as texts from a server may, stays as it is.</summary>
    public static string GetString(Strings id, params object[] arguments)
    {
        string text = GetString(id);
        try
        {
            return string.Format(CultureInfo.CurrentCulture, text, arguments);
        }
        catch (FormatException failure)
        {
            QXOutput.LogWarning($"'{text}' does not take {arguments.Length} values: {failure.Message}");
            return text;
        }
    }

    /// <summary>The text of an id by its name, with its numbers put in.</summary>
    public static string GetString(string name, params object[] arguments) => arguments.Length == 0 ? GetString(GetStringID(name)) : GetString(GetStringID(name), arguments);

    public static bool StringExists(Strings id) => Instance.OrNull()?.m_strings?.ContainsKey((int)id) == true;

    /// <summary>The id of a name, whatever its case.</summary>
    public static Strings GetStringID(string name) => (Strings)QXCRC32.GenerateInt(name);

    /// <summary>The languages on offer, in the order in which they are shown.</summary>
    public static IReadOnlyList<LanguageDefinition> GetSupportedLanguages() => Instance.OrNull()?.m_supportedLanguages ?? [];

    /// <summary>A language on offer, or null.</summary>
    public LanguageDefinition? GetLanguageDefintion(Languages language) => Array.Find(m_supportedLanguages, one => one.Language == language);

    /// <summary>Takes the texts that came with the login.</summary>
    public void Event_OnReceivedLocalisationTable()
    {
        if (Received is { } definitions)
        {
            Install(definitions);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.OnReceivedLocalisationTable, this);
        Language.OnLanguageChanged += OnLanguageChanged;

        // the first pages are shown before any login
        if ((Received ?? LoadLanguageDefinition(Language.GetLanguage())) is { } definitions)
        {
            Install(definitions);
        }
    }

    protected override void OnDestroy()
    {
        Language.OnLanguageChanged -= OnLanguageChanged;
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    /// <summary>The shipped file with the texts of a language.</summary>
    public static string ShippedFile(string language) => $"Language Strings/{language}.bytes";

    /// <summary>The shipped texts of a language; the English ones where they cannot be read, and null when there are none either.</summary>
    public static LocalisationDefinitions? LoadLanguageDefinition(Languages language)
    {
        string path = Path.Combine(Paths.Shipped, ShippedFile(language.GetString()));
        try
        {
            return LocalisationDefinitions.decode(File.ReadAllBytes(path));
        }
        catch (Exception failure) when (failure is IOException or IndexOutOfRangeException)
        {
            QXOutput.LogError($"Unable to load strings file: {path}");
            return language == Languages.EnglishUS ? null : LoadLanguageDefinition(Languages.EnglishUS);
        }
    }

    private void OnLanguageChanged(Languages language)
    {
        if (LoadLanguageDefinition(language) is { } definitions)
        {
            Install(definitions);
        }
    }

    /// <summary>Shows the texts of the game's language, and numbers as it writes them.</summary>
    private void Install(LocalisationDefinitions definitions)
    {
        m_strings = [];
        QXEngineCore.Instance?.CustomKeyString("Language", Language.GetLanguage().GetString());
        LocalisationDefinitions? own = definitions == Received ? LoadLanguageDefinition(Language.GetLanguage()) : null;     // an older server does not know all texts
        foreach (LocalisedString? text in (own?.StringTable?.Strings ?? []).Concat(definitions.StringTable?.Strings ?? []))
        {
            if (text?.Id is { } id)
            {
                m_strings[(int)GetStringID(id)] = text;
            }
        }
        m_supportedLanguages = [.. (own ?? definitions).SupportedLanguages?.OfType<SupportedLanguage>().Select(language => new LanguageDefinition(language)) ?? []];
        if (GetLanguageDefintion(Language.GetLanguage()) is { } spoken)
        {
            CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(spoken.CultureCode);
        }
        StringsTableHandlers.Invoke();
    }
}
