using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button open the menu page that is named on the same object, as long as it is switched on itself.</summary>
public sealed class OpenMenuPageButtonHandler : ButtonHandler
{
    protected override void OnClick()
    {
        if (IsActiveAndEnabled)
        {
            GetComponent<OpenMenuPage>()!.OpenPage();
        }
    }
}
