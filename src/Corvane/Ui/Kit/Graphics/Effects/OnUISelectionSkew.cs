using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets its part of the selection's frame lean as the control does.</summary>
public sealed class OnUISelectionSkew : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current, float lerpValue) =>
        GetComponent<Skew>()!.ChangeSkewAmount(Vector2.Lerp(previous.Skew, current.Skew, lerpValue), instant: true);
}
