using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button open the dialog that is named on the same object.</summary>
public sealed class OpenDialogPageButtonHandler : ButtonHandler
{
    protected override void OnClick() => GetComponent<OpenDialogPage>()!.OpenPage();
}
