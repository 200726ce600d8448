namespace Corvane.Ui.Framework;

/// <summary>A page of the menus.</summary>
public sealed class MenuPage : GuiPage
{
    /// <summary>Pages that are opened anew have been made anew, so that they know of none.</summary>
    protected override Selectable? LeftFrom => QXSelectableController.Instance.OrNull()?.TryGetCachedSelectable(Transform);

    /// <summary>Leads back to the page before; the first one stays.</summary>
    public override void Close()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.GoBackFrom(this);
        }
    }
}
