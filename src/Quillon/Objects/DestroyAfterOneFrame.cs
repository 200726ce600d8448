/*
 * Hands each listed component, then each listed scene object, to Destroy once the first frame has
 * ended.
 */
namespace Quillon.Objects;

public sealed class DestroyAfterOneFrame : AfterOneFrame
{
    private readonly Component?[] m_componentsToDestroy = [];
    private readonly SceneObject?[] m_sceneObjectsToDestroy = [];

    protected override void Act()
    {
        Array.ForEach(m_componentsToDestroy, Destroy);
        Array.ForEach(m_sceneObjectsToDestroy, Destroy);
    }
}
