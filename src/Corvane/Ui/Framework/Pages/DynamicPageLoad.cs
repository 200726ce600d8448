using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A page of which one part is seen: the one that it is opened with, else the one that was seen last, or the first.</summary>
public class DynamicPageLoad : GuiPageContent
{
    private readonly PageEnumPairing[] m_pageEntries = [];
    private GuiPageParameters? m_parameters;
    private PageEnumPairing? m_active;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        bool isAsked = parameters is DynamicPageLoadParameters && !ReferenceEquals(parameters, m_parameters);
        m_parameters = parameters;
        Show(isAsked ? Find(((DynamicPageLoadParameters)parameters!).PageEntry) : m_active ?? m_pageEntries[0]);
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_active!.Page.OnHide(parameters, reason);
        base.OnHide(parameters, reason);
    }

    /// <summary>Turns to another part of the open page.</summary>
    public void Action_ChangePart(DynamicPageEntry entry)
    {
        m_active!.Page.OnHide(m_parameters, UISystemClosureReason.StandardClose);
        Show(Find(entry));
    }

    private PageEnumPairing Find(DynamicPageEntry entry) => Array.Find(m_pageEntries, part => part.DynamicID == entry) ?? m_pageEntries[0];

    private void Show(PageEnumPairing shown)
    {
        m_active = shown;
        foreach (PageEnumPairing part in m_pageEntries)
        {
            part.Page.SceneObject.SetActive(part == shown);
            part.Header.OrNull()?.Interactable = part != shown;
        }
        shown.Page.OnShow(m_parameters);
    }
}
