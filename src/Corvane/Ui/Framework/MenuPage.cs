namespace Corvane.Ui.Framework;

/// <summary>A page of the menus. While a dialog is open it rests, and goes on where the player was.</summary>
public sealed class MenuPage : GuiPage
{
    protected override bool IsUsable => DialogSystem.Instance.Empty;

    /// <summary>Leads back to the page before; the first one stays.</summary>
    public override void Close()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.ClosePage(this);
        }
    }

    protected override void OnEnable()
    {
        DialogSystem.Instance.OnSystemOpened += OnDialogOpened;
        DialogSystem.Instance.OnSystemClosed += OnDialogsClosed;
    }

    protected override void OnDisable()
    {
        DialogSystem.Instance.OnSystemOpened -= OnDialogOpened;
        DialogSystem.Instance.OnSystemClosed -= OnDialogsClosed;
    }

    private void OnDialogOpened() => SetInteractable(false);

    private void OnDialogsClosed() => SetInteractable(CurrentState is State.Opening or State.Showing);
}
