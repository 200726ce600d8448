using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>Shows its object on controls whose frame has this layer, and hides it on others.</summary>
public sealed class OnUISelectionActivate : ModifiedOnUISelection
{
    private readonly SceneObject m_object = null!;

    public override void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue) => m_object.SetActive(true);

    public override void OnDeactivate() => m_object.SetActive(false);
}
