using System.Collections;

namespace Quillon.Objects;

/// <summary>Does something to components and objects once the first frame is drawn.</summary>
public abstract class AfterOneFrame : Component
{
    protected override void Start() => ActAtFrameEnd();

    protected void ActAtFrameEnd() => StartRoutine(WaitAndAct());

    protected abstract void Act();

    /// <summary>Switches everything that still exists.</summary>
    protected static void Switch(Component?[] components, SceneObject?[] sceneObjects, bool on)
    {
        foreach (Component? component in components)
        {
            if (component != null)
            {
                component.Enabled = on;
            }
        }
        foreach (SceneObject? sceneObject in sceneObjects)
        {
            sceneObject.OrNull()?.SetActive(on);
        }
    }

    private IEnumerator WaitAndAct()
    {
        yield return new WaitForEndOfFrame();
        Act();
    }
}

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

public sealed class EnableAfterOneFrame : AfterOneFrame
{
    private readonly Component?[] m_componentsToEnable = [];
    private readonly SceneObject?[] m_sceneObjectsToEnable = [];

    protected override void Act() => Switch(m_componentsToEnable, m_sceneObjectsToEnable, on: true);
}
