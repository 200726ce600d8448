using Corvane.Data;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Lets the player choose the game's language; each one is named in its own words.</summary>
public sealed class LanguageList : Component
{
    private readonly string m_rowTemplate = "language_choice";

    protected override void Start()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_rowTemplate)!;
        foreach (LanguageDefinition offered in StringTable.GetSupportedLanguages())
        {
            QXButton row = Instantiate(template, Transform).GetComponent<QXButton>()!;
            row.GetComponentInChildren<Text>()!.Content = offered.LocalisedName;
            row.Interactable = offered.Language != Language.GetLanguage();
            row.OnClick.AddListener(() => Choose(offered.Language));
        }
    }

    /// <summary>The menus open anew, so that every text in them is in the new language.</summary>
    private static void Choose(Languages language)
    {
        Language.OverrideLanguage(language);
        QXPropertyStore.SaveDelayed();
        MenuSystem.Instance.Reopen();
    }
}
