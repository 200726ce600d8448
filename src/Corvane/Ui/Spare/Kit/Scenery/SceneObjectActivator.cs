namespace Corvane.Ui.Kit;

/// <summary>Shows an object that would be in the way while the scene is made.</summary>
public sealed class SceneObjectActivator : Component
{
    private readonly SceneObject? m_objectToActivate;

    protected override void Start() => m_objectToActivate.OrNull()?.SetActive(true);
}
