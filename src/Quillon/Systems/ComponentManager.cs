using System.Collections;

namespace Quillon;

/// <summary>A component that gets ready over several frames, and that others wait for.</summary>
public abstract class ComponentManager : Component
{
    public bool IsReady { get; protected set; }

    /// <summary>Steps that end once the component is ready.</summary>
    public IEnumerator WaitForReady()
    {
        while (!IsReady)
        {
            yield return null;
        }
    }

    protected override void Start() => StartRoutine(StartSteps());

    /// <summary>The component's own start; the base version, called last, makes it ready.</summary>
    protected virtual IEnumerator StartSteps()
    {
        IsReady = true;
        yield return null;
    }
}
