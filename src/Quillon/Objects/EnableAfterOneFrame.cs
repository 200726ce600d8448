/*
 * Switches its listed components and scene objects on once the first frame has ended.
 */
namespace Quillon.Objects;

public sealed class EnableAfterOneFrame : AfterOneFrame
{
    private readonly Component?[] m_componentsToEnable = [];
    private readonly SceneObject?[] m_sceneObjectsToEnable = [];

    protected override void Act() => Switch(m_componentsToEnable, m_sceneObjectsToEnable, on: true);
}
