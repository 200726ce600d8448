namespace Corvane.Ui.Framework;

/// <summary>Leaves the menus when the scene says so.</summary>
public sealed class CloseAllMenuPages : Component
{
    public void CloseAllPages() => MenuSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
}
