namespace Corvane.Race.Presentation;

/// <summary>Keeps a canvas in the world at something that moves there. Without anything it is switched off.</summary>
[ExecutionOrder(FrameOrder.Markers)]
public sealed class TrackCharacter : Component
{
    private readonly Vector3 m_offsetFromTarget = new(0, 1, 0);
    private Transform? m_targetObject;

    public void SetTarget(Transform? target)
    {
        m_targetObject = target;
        SceneObject.SetActive(target != null);
    }

    protected override void LateUpdate()
    {
        if (m_targetObject.OrNull() is { } target)
        {
            Transform.Position = target.TransformPoint(m_offsetFromTarget);
        }
        else
        {
            SetTarget(null);
        }
    }
}
