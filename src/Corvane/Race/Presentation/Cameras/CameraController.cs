/*
 * In LateUpdate asks the leading rig for its pose, blends in the secondary one, lets a transition
 * ease the result and applies it to this transform, then sets the field of view from the leading
 * rig. setProxy only stores the new rig and transition; the camera itself moves in the next
 * LateUpdate. The view angle also carries a multiplier for the shape of the screen, which eases
 * towards its target. Other code reaches the controller through Instance.
 */
using ClientDataApi;
using Corvane.Data;

namespace Corvane.Race.Presentation;

/// <summary>Takes the one camera of the race to the pose of a rig, eased from where it was.</summary>
[ExecutionOrder(FrameOrder.Camera)]
public sealed class CameraController : Component
{
    private Camera? m_mainCamera;
    private bool m_adjustFOVHorizontally;
    private CameraProxy? m_proxy;
    private CameraProxy? m_secondaryProxy;
    private float m_secondaryProxyWeight;
    private CameraTransition? m_cameraTransition;
    /// <summary>
    /// Set by setProxy and used up in LateUpdate, so that Prepare runs before the first eased
    /// frame, while the camera still has its old pose.
    /// </summary>
    private bool m_triggerPrepare;
    private float m_fovMultiplier = 1;
    private float m_fovMultiplierTarget = 1;
    /// <summary>
    /// Progress of the multiplier towards its target. 1 means at rest, and a new target is taken up
    /// only while this is below 1.
    /// </summary>
    private float m_fovLerpT = 1;

    public static CameraController? Instance { get; private set; }

    /// <summary>Whether the race is seen at all.</summary>
    public bool CameraEnabled { get; set; }

    public Camera? MainCamera => m_mainCamera.OrNull();

    public CameraProxy? MainProxy => m_proxy.OrNull();

    public float getSecondaryProxyWeight => m_secondaryProxyWeight;

    public bool isCameraTransitioning => m_cameraTransition.OrNull()?.TransitionInProgress ?? true;

    /// <summary>Lets a rig lead from now on.</summary>
    public void setProxy(CameraProxy proxy, CameraTransition? transition)
    {
        (m_proxy, m_cameraTransition) = (proxy, transition);
        (m_secondaryProxy, m_secondaryProxyWeight) = (null, 0);
        // The other rigs on the same object are reset too, not just the leading one.
        foreach (Component component in proxy.SceneObject.Components)
        {
            if (component is CameraProxy rig)
            {
                rig.OnReset();
            }
        }
        m_triggerPrepare |= transition != null;
    }

    /// <summary>Blends another rig over the leading one.</summary>
    public void setSecondaryProxy(CameraProxy? proxy, float weight) => (m_secondaryProxy, m_secondaryProxyWeight) = (proxy, weight);

    public void setSecondaryProxyWeight(float weight) => m_secondaryProxyWeight = weight;

    /// <summary>
    /// Goes to the leading rig only, not the secondary one; null without a rig or when there is
    /// nothing to let go of.
    /// </summary>
    public Action? AddBoostEffect(Tarvo.Enums.BoostCameraTypes type) => MainProxy.OrNull()?.AddBoostEffect(type);

    public float GetBoostEffectStrength() => MainProxy.OrNull()?.GetBoostEffectStrength() ?? 0;

    /// <summary>Narrow and wide screens see equally much of the road.</summary>
    public void CalculateFovMultiplier()
    {
        if (MainCamera is { } camera)
        {
            RaceData settings = GameDefinitionsLoader.RaceSettings.Settings;
            // Height over width, kept within the limits: a 16:9 screen has 0.5625. With limits of
            // 0.5 and 0.75, t is 0.25, and percentages of 100 and 120 then give a multiplier of
            // 1.05.
            float ratio = Math.Clamp(1 / camera.Aspect, settings.DeviceMinAspectRatio, settings.DeviceMaxAspectRatio);
            float t = Maths.InverseLerp(settings.DeviceMinAspectRatio, settings.DeviceMaxAspectRatio, ratio);
            m_fovMultiplierTarget = Maths.Lerp(settings.DeviceMinAspectRatioFov, settings.DeviceMaxAspectRatioFov, t) * 0.01f;
        }
    }

    protected override void Awake()
    {
        Instance = this;
        m_mainCamera = m_mainCamera.OrNull() ?? GetComponent<Camera>();
        if (MainCamera is { } camera)
        {
            // Stays off until LateUpdate copies CameraEnabled.
            camera.Enabled = false;
        }
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
    }

    protected override void LateUpdate()
    {
        if (MainCamera is { } seen)
        {
            seen.Enabled = CameraEnabled;
        }
        if (MainProxy is not { } proxy)
        {
            return;
        }
        LightweightTransform pose = PoseOfProxies(proxy, Time.Delta);
        if (m_cameraTransition.OrNull() is { } transition)
        {
            if (m_triggerPrepare)
            {
                m_triggerPrepare = false;
                transition.Prepare(MainCamera.OrNull()?.Transform ?? Transform, CurrentAngle(), proxy);
            }
            pose = transition.ProcessTransformTransition(new LightweightTransform(Transform), pose);
        }
        pose.ApplyTo(Transform);
        UpdateFieldOfView(proxy, Time.Delta);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        // Another controller may already have taken the place and must keep it.
        Instance = ReferenceEquals(Instance, this) ? null : Instance;
    }

    /// <summary>
    /// Scales the tangent of half the angle, as the angle does not grow in proportion to the width:
    /// 90 degrees at aspect 2 give about 127. Called with 1 / aspect, it leads from horizontal back
    /// to vertical.
    /// </summary>
    private static float ToHorizontal(float vertical, float aspect) => 2 * MathF.Atan(MathF.Tan(vertical * Maths.DegreesToRadians / 2) * aspect) / Maths.DegreesToRadians;

    private LightweightTransform PoseOfProxies(CameraProxy proxy, float dt)
    {
        proxy.UpdateTransform(dt);
        var pose = new LightweightTransform(proxy.Transform);
        if (m_secondaryProxy.OrNull() is { } other)
        {
            other.UpdateTransform(dt);
            // At weight 0 the leading rig's pose stands. Only the pose is blended, the angle is
            // not.
            pose = LightweightTransform.Lerp(pose, new LightweightTransform(other.Transform), m_secondaryProxyWeight);
        }
        return pose;
    }

    private float CurrentAngle()
    {
        // Takes the multiplier out, so that a transition compares the angle with what a rig asks
        // for: 66 at a multiplier of 1.1 gives 60.
        float angle = (MainCamera.OrNull()?.FieldOfView ?? 60) / m_fovMultiplier;
        return m_adjustFOVHorizontally && MainCamera is { } camera ? ToHorizontal(angle, camera.Aspect) : angle;
    }

    private void UpdateFieldOfView(CameraProxy proxy, float dt)
    {
        if (MainCamera is not { } camera)
        {
            return;
        }
        if (m_fovLerpT < 1)
        {
            m_fovLerpT = Math.Min(m_fovLerpT + dt, 1);
            // Closes a share of the gap that is left, and the share grows to 1, so the target is
            // met once the steps add up to one second. At a share of 0.1, a gap of 0.2 shrinks by
            // 0.02.
            m_fovMultiplier += Math.Max(m_fovLerpT, 0) * (m_fovMultiplierTarget - m_fovMultiplier);
        }
        float angle = proxy.getFieldOfView;
        if (m_cameraTransition.OrNull() is { } transition)
        {
            angle = transition.ProcessFOVTransition(CurrentAngle(), angle);
        }
        // Comes after the transition, which works on angles without the multiplier.
        angle *= m_fovMultiplier;
        camera.FieldOfView = m_adjustFOVHorizontally ? ToHorizontal(angle, 1 / camera.Aspect) : angle;
    }

    private void Event_OnEnterRunning()
    {
        // Restarts the easing from the multiplier in use now, so the picture does not jump to the
        // new target.
        m_fovLerpT = 0;
        CalculateFovMultiplier();
    }
}
