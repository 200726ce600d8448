using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button lead back to the menu page before.</summary>
public sealed class CloseCurrentMenuPageButtonHandler : ButtonHandler
{
    protected override void OnClick() => MenuSystem.Instance.CurrentPage.OrNull()?.Close();
}
