using Corvane.Localisation;
using Corvane.Ui.Framework;
using Quillon.Objects;

namespace Corvane.Screens.Settings;

/// <summary>Lists all languages that the game speaks, over the settings.</summary>
public sealed class LanguageSelectDialog : GuiPageContent
{
    private readonly Transform m_buttonParentLandscape = null!;
    private readonly string m_languageButtonTemplate = "language_choice";
    private Selectable? m_firstRow;

    /// <summary>Keys begin in the list, not at the way out of it.</summary>
    protected internal override Selectable? FirstSelected => m_firstRow.OrNull() ?? base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        m_buttonParentLandscape.SceneObject.RemoveAllChildren();
        m_firstRow = null;
        SceneObject template = Engine.Resources.Load<SceneObject>(m_languageButtonTemplate)!;
        foreach (LanguageDefinition offered in StringTable.GetSupportedLanguages())
        {
            SceneObject row = Instantiate(template, m_buttonParentLandscape);
            row.GetComponent<LanguageView>()!.SetUp(offered);
            m_firstRow = m_firstRow.OrNull() ?? row.GetComponent<QXButton>();
        }
    }
}
