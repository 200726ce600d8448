namespace Corvane.Ui.Framework;

/// <summary>Shows its object on controls that want a frame, and hides it on others.</summary>
public sealed class OnUISelectionActivate : ModifiedOnUISelection
{
    private readonly SceneObject m_object = null!;

    public override void OnHighlightUpdated(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current, float lerpValue) => m_object.SetActive(current.Enabled);

    public override void OnDeactivate(QXButtonHighlightCustomisations look) => m_object.SetActive(false);
}
