using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>A marker that stays on something in the world, such as the racer that a rocket would hit.</summary>
[ExecutionOrder(FrameOrder.Markers)]
public sealed class ViewTarget : ViewBase
{
    private readonly Vector3 m_worldOffset = new(0, 1, 0);

    public Transform? TargetTransform { get; private set; }

    /// <summary>Marks something else, or nothing.</summary>
    public void SetTargetTransform(Transform? target)
    {
        TargetTransform = target;
        SetActive(target != null);
    }

    protected override void OnSetup(ViewParameters? viewParams) => SetTargetTransform(null);

    protected override void LateUpdate()
    {
        if (TargetTransform == null)
        {
            SetTargetTransform(null);
            return;
        }
        Transform.Position = TargetTransform.Position + m_worldOffset;
    }
}
