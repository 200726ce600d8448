using Corvane.Localisation;
using Corvane.Ui.Framework;
using Quillon.Objects;

namespace Corvane.Screens.Settings;

/// <summary>Lists all languages that the game speaks, over the settings.</summary>
public sealed class LanguageSelectDialog : GuiPageContent
{
    private readonly Transform m_buttonParentLandscape = null!;
    private readonly string m_languageButtonTemplate = "language_choice";

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        m_buttonParentLandscape.SceneObject.RemoveAllChildren();
        SceneObject template = Engine.Resources.Load<SceneObject>(m_languageButtonTemplate)!;
        foreach (LanguageDefinition offered in StringTable.GetSupportedLanguages())
        {
            Instantiate(template, m_buttonParentLandscape).GetComponent<LanguageView>()!.SetUp(offered);
        }
    }
}
