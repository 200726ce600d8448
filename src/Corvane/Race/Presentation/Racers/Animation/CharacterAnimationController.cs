using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>
/// Tells a racer's animators how it drives and what happens to it: the driver's, the vehicle's, and that of what the driver wears.
/// Each may be missing, and each does with it what it can.
/// </summary>
public sealed partial class CharacterAnimationController
{
    private const float LeanDampTime = 0;
    private const float DirectionDampTime = 0.01f;

    /// <summary>The lean of a racer on its side by 45 degrees counts as 1.</summary>
    private const float LeanFactor = 1 / 0.707f;

    internal static readonly int s_speed = Animator.StringToHash("Speed_Value[Float]");
    internal static readonly int s_tilt = Animator.StringToHash("Tilt_Value[Float]");
    internal static readonly int s_direction = Animator.StringToHash("Direction_Value[Float]");
    internal static readonly int s_steering = Animator.StringToHash("Steering_Value[Float]");
    internal static readonly int s_drift = Animator.StringToHash("Drift[bool]");
    internal static readonly int s_driftBoostReady = Animator.StringToHash("DriftBoostReady[bool]");
    internal static readonly int s_driftBoosting = Animator.StringToHash("DriftBoosting[bool]");

    private readonly Animator? m_skeletonAnimator;
    private readonly Animator? m_vehicleAnimator;
    private readonly Animator? m_accessoryAnimator;
    private Animator?[]? m_all;
    private TrackType m_currentTrackType;
    private Character? m_character;
    private float m_abilityLevel;
    private bool m_previewMode;

    public enum TrackType { Main, Rails, Arcwire }

    public bool Enabled { get; set; }

    /// <summary>Whether the racer is only looked at, as in the garage.</summary>
    public bool IsInPreview => m_previewMode;

    public Animator? SkeletonAnimator => m_skeletonAnimator;

    public Animator? VehicleAnimator => m_vehicleAnimator;

    public Animator? AccessoryAnimator => m_accessoryAnimator;

    private ReadOnlySpan<Animator?> All => m_all ??= [m_skeletonAnimator, m_vehicleAnimator, m_accessoryAnimator];

    /// <param name="character">The racer.</param>
    /// <param name="previewMode">Set in the garage, where the racer does not drive.</param>
    public void Initialise(Character? character, bool previewMode)
    {
        (m_character, m_previewMode, Enabled) = (character, previewMode, true);
        Reset();
    }

    /// <summary>Brings everything to rest.</summary>
    public void Reset()
    {
        SetDirection(0);
        SetSteering(0);
        ExitJump();
        ExitRoll();
        TriggerExitDashing();
        ExitRailGlide();
        ExitRailJump();
        LeaveArcwire();
        DisableTransitionRun();
        ExitRewind();
        ExitTunnel();
        if (m_previewMode)
        {
            SetSpeedProgress(0);
        }
        SetTrigger("On_Reset[Trigger]");
    }

    /// <summary>Follows speed and lean, once a frame.</summary>
    public void Update()
    {
        if (!Enabled || m_previewMode || m_character == null)
        {
            return;
        }
        SetTrackType(TrackType.Main);
        SetSpeedProgress(m_character.CurrentSpeed / m_character.Params.TrackMaxSpeed);
        SetTiltValue(CameraStateMachine.Instance.OrNull()?.IsBehindCharacter == true ? Lean(m_character.Transform) : 0);
    }

    public void SetTrackType(TrackType type)
    {
        if (type == m_currentTrackType)
        {
            return;
        }
        SetBool("EnableBeam", type == TrackType.Arcwire);
        SetBool("Enable_Grind[Bool]", type == TrackType.Rails);
        SetBool("EnableTrack", type == TrackType.Main);
        m_currentTrackType = type;
    }

    public void SetBool(int hash, bool value)
    {
        foreach (Animator? animator in All)
        {
            animator.OrNull()?.SetBool(hash, value);
        }
    }

    public void SetFloat(int hash, float value)
    {
        foreach (Animator? animator in All)
        {
            animator.OrNull()?.SetFloat(hash, value);
        }
    }

    public void SetFloat(int hash, float value, float dampTime)
    {
        foreach (Animator? animator in All)
        {
            animator.OrNull()?.SetFloat(hash, value, dampTime, Time.Delta);
        }
    }

    public void SetTrigger(int hash)
    {
        foreach (Animator? animator in All)
        {
            animator.OrNull()?.SetTrigger(hash);
        }
    }

    public void SetTrigger(string name) => SetTrigger(Animator.StringToHash(name));

    public void Freeze() => SetSpeed(0);

    public void Unfreeze() => SetSpeed(1);

    private static float Lean(Transform racer) =>
        Math.Clamp(Vector3.Dot(racer.Up, Vector3.Cross(racer.Forward, Vector3.UnitY)) * LeanFactor, -1, 1);

    private void SetBool(string name, bool value) => SetBool(Animator.StringToHash(name), value);

    private void SetFloat(string name, float value) => SetFloat(Animator.StringToHash(name), value);

    /// <summary>Sets one of two opposites and takes the other one back.</summary>
    private void SetEither(string name, string opposite)
    {
        SetBool(name, true);
        SetBool(opposite, false);
    }

    private void SetSpeed(float speed)
    {
        foreach (Animator? animator in All)
        {
            if (animator != null)
            {
                animator.Speed = speed;
            }
        }
    }
}
