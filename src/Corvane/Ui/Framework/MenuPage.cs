namespace Corvane.Ui.Framework;

/// <summary>A page of the menus.</summary>
public sealed class MenuPage : GuiPage
{
    /// <summary>Leads back to the page before; the first one stays.</summary>
    public override void Close()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.ClosePage(this);
        }
    }
}
