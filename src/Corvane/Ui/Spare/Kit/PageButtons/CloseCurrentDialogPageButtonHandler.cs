using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button close the dialog that it is on, or the one on top if it is on none.</summary>
public sealed class CloseCurrentDialogPageButtonHandler : ButtonHandler
{
    protected override void OnClick() => (GetComponentInParent<DialogPage>() ?? DialogSystem.Instance.CurrentPage).OrNull()?.Close();
}
