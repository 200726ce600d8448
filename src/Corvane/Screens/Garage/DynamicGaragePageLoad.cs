using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The garage: drivers in one part, power-ups in the other.</summary>
public sealed class DynamicGaragePageLoad : GuiPageContent
{
    private static readonly DynamicPageEntry[] s_entries = [DynamicPageEntry.Garage, DynamicPageEntry.Glimlets];

    private readonly QXButton[] m_headers = [];
    private readonly GuiPageContent[] m_subPages = [];
    private GuiPageParameters? m_parameters;
    private int m_shown = -1;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        int entry = parameters is DynamicPageLoadParameters given && !ReferenceEquals(parameters, m_parameters) ? Array.IndexOf(s_entries, given.PageEntry) : m_shown;
        m_parameters = parameters;
        ShowPart(Math.Max(entry, 0));
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_subPages[m_shown].OnHide(parameters, reason);
        base.OnHide(parameters, reason);
    }

    public void Action_ShowDrivers() => Change(0);

    public void Action_ShowGlimlets() => Change(1);

    private void Change(int part)
    {
        m_subPages[m_shown].OnHide(m_parameters, UISystemClosureReason.StandardClose);
        ShowPart(part);
    }

    private void ShowPart(int part)
    {
        m_shown = part;
        for (int i = 0; i < m_subPages.Length; i++)
        {
            m_subPages[i].SceneObject.SetActive(i == part);
            m_headers[i].Interactable = i != part;
        }
        m_subPages[part].OnShow(m_parameters);
    }
}
