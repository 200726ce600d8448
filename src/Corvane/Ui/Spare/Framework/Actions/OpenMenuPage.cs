using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Opens a page of the menus when the scene says so.</summary>
public class OpenMenuPage : MenuPageNavigator
{
    private readonly MenuPageIdentifier m_pageToOpen;
    private readonly bool m_replaceCurrent;

    protected override bool CanMove => m_pageToOpen != 0;

    protected virtual GuiPageParameters? Parameters => GuiPageParameterComponent.On(this);

    protected override void MoveToPage() => MenuSystem.Instance.MoveToPage(m_pageToOpen, Parameters, m_replaceCurrent);
}
