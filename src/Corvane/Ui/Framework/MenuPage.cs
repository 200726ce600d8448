namespace Corvane.Ui.Framework;

/// <summary>A page of the menus.</summary>
public sealed class MenuPage : GuiPage
{
    /// <summary>Whether the picture blooms to white and back while nothing is seen between this page and the next.</summary>
    private readonly bool m_fadeTransition = true;

    /// <summary>Pages that are opened anew have been made anew, so that they know of none.</summary>
    protected override Selectable? LeftFrom => QXSelectableController.Instance.OrNull()?.TryGetCachedSelectable(Transform);

    public override void Hide(UISystemClosureReason reason, Action? onComplete = null)
    {
        base.Hide(reason, onComplete);
        if (reason != UISystemClosureReason.AppRestartClose && m_fadeTransition && PageTransitionDelay > 0)
        {
            MenuBloomTransition.Instance.OrNull()?.StartTransition(PageTransitionDelay, stopAtWhite: false);
        }
    }

    /// <summary>Leads back to the page before; the first one stays.</summary>
    public override void Close()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.GoBackFrom(this);
        }
    }
}
