using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Settings;

/// <summary>A language to choose, named in its own words.</summary>
public sealed class LanguageView : Component
{
    /// <summary>Shows the language that is spoken, and offers none.</summary>
    private readonly bool m_initialiseWithCurrentLanguage;
    private LanguageDefinition? m_currentLanguage;

    public Bindable<string> LocalisedLanguageName { get; } = new();

    public Bindable<bool> CanBeChosen { get; } = new();

    public void SetUp(LanguageDefinition language)
    {
        m_currentLanguage = language;
        LocalisedLanguageName.Value = language.LocalisedName;
        CanBeChosen.Value = language.Language != Language.GetLanguage();
    }

    /// <summary>Asks first: the game begins anew, so that every text in it is in the new language.</summary>
    public void SetLanguage()
    {
        if (m_currentLanguage is not { } language || language.Language == Language.GetLanguage())
        {
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("TITLE_DIALOG_SET_LANGUAGE"),
            m_informationLabel = StringTable.GetString("BODY_DIALOG_SET_LANGUAGE"),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_YES"),
            m_negativeButtonLabel = StringTable.GetString("BUTTON_NO"),
            m_confirmationCallback = () =>
            {
                Language.OverrideLanguage(language.Language);
                QXPropertyStore.SaveImmediate();
                AppFlow.Instance!.ReloadApp();
            },
        });
    }

    protected override void Awake()
    {
        if (m_initialiseWithCurrentLanguage && StringTable.GetSupportedLanguages().FirstOrDefault(static one => one.Language == Language.GetLanguage()) is { } spoken)
        {
            SetUp(spoken);
        }
    }
}
