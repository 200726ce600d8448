using Corvane.Ui.Framework;
using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Kit;

/// <summary>Lets its part of the selection's frame lean as the control does.</summary>
public sealed class OnUISelectionSkew : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue) =>
        GetComponent<Skew>()!.ChangeSkewAmount(Vector2.Lerp(previous.Skew, current.Skew, lerpValue), instant: true);
}
