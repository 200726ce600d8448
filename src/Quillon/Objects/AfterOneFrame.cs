/*
 * Start launches a routine that waits for the end of the frame and then calls Act once, where a
 * subclass does its work. A subclass can call ActAtFrameEnd again for another round.
 */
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
        // Without this wait, Act would run while the routine is being started.
        yield return new WaitForEndOfFrame();
        Act();
    }
}
