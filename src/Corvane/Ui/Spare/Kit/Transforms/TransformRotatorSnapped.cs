using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Turns its object in steps, as the hand of a clock; each axis has a beat of its own.</summary>
public sealed class TransformRotatorSnapped : Component
{
    /// <summary>Degrees about each of the object's own axes.</summary>
    private readonly Vector3 m_rotationPerInterval;
    private readonly Vector3 m_timePerIntervalInSeconds;

    protected override void OnEnable()
    {
        for (int axis = 0; axis < 3; axis++)
        {
            if (m_rotationPerInterval[axis] != 0)
            {
                StartRoutine(Tick(axis));
            }
        }
    }

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator Tick(int axis)
    {
        var wait = new WaitForSeconds(m_timePerIntervalInSeconds[axis]);
        Vector3 step = default;
        step[axis] = m_rotationPerInterval[axis];
        while (true)
        {
            yield return wait;
            Transform.Rotate(step);
        }
    }
}
