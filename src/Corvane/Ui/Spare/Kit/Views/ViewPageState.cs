using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Tells a scene when one of some pages is open, and when none of them is any more.</summary>
public sealed class ViewPageState : Component
{
    private readonly MenuPageIdentifier[] m_trackedMenuPages = [];
    private readonly DialogPageIdentifier[] m_trackedDialogPages = [];
    private readonly OverlayPageIdentifier[] m_trackedOverlayPages = [];
    private readonly EngineEvent m_onTrackedPageOpen = new();
    private readonly EngineEvent m_onTrackedPageClosed = new();

    public Bindable<bool> TrackedPageIsOpen { get; } = new();

    /// <summary>Looks by itself: pages come and go in three ways, and may be replaced by each other.</summary>
    protected override void LateUpdate()
    {
        bool isOpen = Array.Exists(m_trackedMenuPages, IsOnTop) || Array.Exists(m_trackedDialogPages, IsOnTop) || Array.Exists(m_trackedOverlayPages, static page => OverlaySystem.Instance.IsOpen(page));
        if (isOpen != TrackedPageIsOpen.Value)
        {
            TrackedPageIsOpen.Value = isOpen;
            (isOpen ? m_onTrackedPageOpen : m_onTrackedPageClosed).Invoke();
        }
    }

    private static bool IsOnTop(MenuPageIdentifier page) => MenuSystem.Instance.CurrentPageID == (int)page;

    private static bool IsOnTop(DialogPageIdentifier page) => DialogSystem.Instance.CurrentPageID == (int)page;
}
