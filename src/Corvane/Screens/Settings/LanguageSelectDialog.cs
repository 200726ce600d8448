using Corvane.Localisation;

namespace Corvane.Screens.Settings;

/// <summary>Lists all languages that the game speaks.</summary>
public sealed class LanguageSelectDialog : Component
{
    private readonly string m_languageButtonTemplate = "language_choice";

    protected override void Awake()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_languageButtonTemplate)!;
        foreach (LanguageDefinition offered in StringTable.GetSupportedLanguages())
        {
            Instantiate(template, Transform).GetComponent<LanguageView>()!.SetUp(offered);
        }
    }
}
