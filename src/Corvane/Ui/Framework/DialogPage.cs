namespace Corvane.Ui.Framework;

/// <summary>A dialog: it lies over the menus and keeps keys and pointer to itself.</summary>
public sealed class DialogPage : GuiPage
{
    public override void Close() => DialogSystem.Instance.ClosePage(this);
}
