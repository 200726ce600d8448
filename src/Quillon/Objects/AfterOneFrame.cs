using System.Collections;

namespace Quillon.Objects;

/// <summary>Does something to components and objects once the first frame is drawn.</summary>
public abstract class AfterOneFrame : Component
{
    private readonly Component?[] m_components = [];
    private readonly SceneObject?[] m_sceneObjects = [];

    protected override void Start() => StartRoutine(Act());

    protected abstract void Act(Component component);

    protected abstract void Act(SceneObject sceneObject);

    protected void SetAll(bool active)
    {
        foreach (Component component in m_components.Where(IsAlive)!)
        {
            component.Enabled = active;
        }
        foreach (SceneObject sceneObject in m_sceneObjects.Where(IsAlive)!)
        {
            sceneObject.SetActive(active);
        }
    }

    protected IEnumerator Act()
    {
        yield return new WaitForEndOfFrame();
        foreach (Component component in m_components.Where(IsAlive)!)
        {
            Act(component);
        }
        foreach (SceneObject sceneObject in m_sceneObjects.Where(IsAlive)!)
        {
            Act(sceneObject);
        }
    }
}

public sealed class DestroyAfterOneFrame : AfterOneFrame
{
    protected override void Act(Component component) => Destroy(component);

    protected override void Act(SceneObject sceneObject) => Destroy(sceneObject);
}

public sealed class DisableAfterOneFrame : AfterOneFrame
{
    /// <summary>Switches everything on until the end of this frame.</summary>
    public void EnableObjectsForOneFrame()
    {
        SetAll(true);
        StartRoutine(Act());
    }

    protected override void Act(Component component) => component.Enabled = false;

    protected override void Act(SceneObject sceneObject) => sceneObject.SetActive(false);
}

public sealed class EnableAfterOneFrame : AfterOneFrame
{
    protected override void Act(Component component) => component.Enabled = true;

    protected override void Act(SceneObject sceneObject) => sceneObject.SetActive(true);
}
