using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button close all dialogs.</summary>
public sealed class CloseAllDialogPagesButtonHandler : ButtonHandler
{
    protected override void OnClick() => DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
}
