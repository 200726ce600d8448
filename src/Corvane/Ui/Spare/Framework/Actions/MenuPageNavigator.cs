using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Leads to another page of the menus when the scene says so, behind a cover if that is wanted.</summary>
public abstract class MenuPageNavigator : Component
{
    private readonly bool m_useTransition;
    private readonly FullScreenTransitionType m_transitionType;
    private readonly TransitionVisualVariant m_visualVariant = TransitionVisualVariant.Default;
    private readonly int m_sortingOrder;
    private readonly float m_durationOverride;
    private readonly string? m_sortingLayerOverride;

    protected abstract bool CanMove { get; }

    /// <summary>Opens the page, at once when no cover can be had.</summary>
    public void OpenPage()
    {
        if (CanMove && !(m_useTransition && FullScreenTransitionManager.Instance.OrNull()?.StartTransition(
            m_transitionType, m_sortingLayerOverride, m_sortingOrder, m_durationOverride, MoveToPage, visualVariant: m_visualVariant) == true))
        {
            MoveToPage();
        }
    }

    protected abstract void MoveToPage();
}
