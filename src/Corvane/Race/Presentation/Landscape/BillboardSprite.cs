namespace Corvane.Race.Presentation;

/// <summary>Turns a flat picture towards the race's camera. From far away it may keep its size in the picture, and near or far it may fade.</summary>
[ExecutionOrder(FrameOrder.Camera + 1)]
public sealed class BillboardSprite : Component
{
    /// <summary>Nearer than this it shrinks no further, in metres ahead of the camera; 0 where that does not matter.</summary>
    private readonly float m_scaleMinDistance;

    /// <summary>Further than this it grows no further. Only one of the two counts.</summary>
    private readonly float m_scaleMaxDistance;
    private readonly float m_scaleFactor = 1;
    private readonly float m_blendMinStartDistance;
    private readonly float m_blendMinEndDistance;
    private readonly float m_blendMaxStartDistance;
    private readonly float m_blendMaxEndDistance;
    private readonly CanvasGroup? m_canvasGroup;
    private Vector3 m_initialScale;

    protected override void OnEnable() => m_initialScale = Transform.LocalScale;

    protected override void OnDisable() => Transform.LocalScale = m_initialScale;

    protected override void LateUpdate()
    {
        if (CameraController.Instance.OrNull()?.MainCamera is not { } camera)
        {
            return;
        }
        Transform eye = camera.Transform;
        float distance = Vector3.Dot(Transform.Position - eye.Position, eye.Forward);
        if (m_canvasGroup.OrNull() is { } group)
        {
            group.Alpha = Share(distance, m_blendMinEndDistance, m_blendMinStartDistance) * (1 - Share(distance, m_blendMaxStartDistance, m_blendMaxEndDistance, beyond: 0));
        }
        if (m_scaleMinDistance > 0 || m_scaleMaxDistance > 0)
        {
            Transform.LocalScale = m_scaleFactor * (m_scaleMinDistance > 0 ? Math.Max(distance, m_scaleMinDistance) : Math.Min(distance, m_scaleMaxDistance)) * m_initialScale;
        }
        Transform.LookAt(Transform.Position + eye.Forward, eye.Up);
    }

    /// <summary>How much of the way from one distance to a longer one is covered, from 0 to 1.</summary>
    /// <param name="distance">Where on the way.</param>
    /// <param name="from">The shorter one.</param>
    /// <param name="to">The longer one.</param>
    /// <param name="beyond">Counts where there is no such way.</param>
    private static float Share(float distance, float from, float to, float beyond = 1) => to > from ? Maths.Clamp01((distance - from) / (to - from)) : beyond;
}
