/*
 * Switches its listed components and objects off when the first frame ends, and again at the end
 * of a frame in which EnableObjectsForOneFrame switched them on.
 */
namespace Quillon.Objects;

public sealed class DisableAfterOneFrame : AfterOneFrame
{
    private readonly Component?[] m_componentsToDisable = [];
    private readonly SceneObject?[] m_sceneObjectsToDisable = [];

    /// <summary>Switches everything on until the end of this frame.</summary>
    public void EnableObjectsForOneFrame()
    {
        Switch(m_componentsToDisable, m_sceneObjectsToDisable, on: true);
        ActAtFrameEnd();
    }

    protected override void Act() => Switch(m_componentsToDisable, m_sceneObjectsToDisable, on: false);
}
