using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button show the overlay that is named on the same object.</summary>
public sealed class OpenOverlayPageButtonHandler : ButtonHandler
{
    protected override void OnClick() => GetComponent<OpenOverlayPage>()!.OpenPage();
}
