using System.Globalization;
using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>Decides which language the game speaks: the one that the player chose, else that of the device, else English.</summary>
public sealed class Language : ComponentSingleton<Language>
{
    private const string LanguageOverrideSaveKey = "language_override";
    private const string LanguageCurrentSaveKey = "language_current";

    private Languages m_currentLanguage = Languages.EnglishUS;
    private bool m_overrideLanguage;

    /// <summary>Comes with the new language, also when it is the old one.</summary>
    public static event Action<Languages>? OnLanguageChanged;

    /// <summary>What the device calls its own language, for those who look into a fault.</summary>
    public static string OSLanguageString => CultureInfo.GetCultureInfo(QXEngineCore.GetDeviceLanguageCode()).EnglishName;

    public static Languages GetLanguage() => Instance.OrNull()?.m_currentLanguage ?? Languages.EnglishUS;

    /// <summary>Whether the player chose the language.</summary>
    public static bool IsLanguageOverriden() => Instance.OrNull()?.m_overrideLanguage == true;

    /// <summary>Speaks the language that the player chose.</summary>
    public static void OverrideLanguage(Languages language) => Instance.OrNull()?.Speak(language, isChosen: true);

    /// <summary>Goes back to the language of the device.</summary>
    public static void ClearOverrideLanguage() => Instance.OrNull()?.Speak(CalculateSystemLanguage(), isChosen: false);

    /// <summary>The first language on offer whose code begins the device's.</summary>
    public static Languages CalculateSystemLanguage()
    {
        string device = QXEngineCore.GetDeviceLanguageCode();
        return StringTable.GetSupportedLanguages().FirstOrDefault(language => device.StartsWith(language.Code, StringComparison.OrdinalIgnoreCase))?.Language ?? Languages.EnglishUS;
    }

    protected override void Start()
    {
        Languages device = CalculateSystemLanguage();
        if (device != m_currentLanguage)
        {
            Speak(device, isChosen: false);
        }
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private void Speak(Languages language, bool isChosen)
    {
        (m_currentLanguage, m_overrideLanguage) = (language, isChosen);
        OnLanguageChanged?.Invoke(language);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        if (properties.AsBool(LanguageOverrideSaveKey))
        {
            Speak(EnumExtensions.TryParse(properties.AsString(LanguageCurrentSaveKey), out Languages saved) ? saved : Languages.EnglishUS, isChosen: true);
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(LanguageOverrideSaveKey, m_overrideLanguage);
        properties.AddProperty(LanguageCurrentSaveKey, m_currentLanguage.GetString());
    }
}
