using Corvane.Data.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>How a weapon looks and sounds in each of its states.</summary>
public abstract partial class Weapon
{
    private readonly AudioSource? m_audioSource;
    private readonly AudioSource? m_loopingAudioSource;
    private readonly SceneObject? m_chargeMesh;
    private readonly ParticleSystem? m_chargeFX;
    private readonly AudioClip? m_chargeAudioClip;
    private readonly CameraStates m_chargeCamera = CameraStates.Following;
    private readonly SceneObject? m_fireMesh;
    private readonly AudioClip? m_localPlayerUseageAudioClip;
    private readonly AudioClip? m_loopAudioClip;
    private readonly ParticleSystem? m_trackingFX;
    private readonly ParticleSystem? m_terrainPassThroughFX;
    private readonly CameraStates m_fireCamera = CameraStates.Following;
    private readonly AnimationCurve? m_friendlyDominantGhostAlpha;
    private readonly AnimationCurve? m_friendlySupportiveGhostAlpha;
    private readonly float m_blinkDelaySeconds = 0.05f;
    private readonly float m_blinkStateDelayMultiplier = 1.5f;
    private readonly ParticleSystem? m_magnetFX;
    private readonly SceneObject? m_magnetMesh;
    private readonly CameraStates m_magnetCamera = CameraStates.Following;
    private readonly ParticleSystem? m_disperseFX;
    private readonly SceneObject? m_disperseMesh;
    private readonly AudioClip? m_disperseAudioClip;
    private readonly CameraStates m_disperseCamera = CameraStates.Following;
    private readonly Scaler? m_trackingScaler;
    private readonly List<MeshRenderer> m_renderers = [];

    /// <summary>How solid each of them is by itself.</summary>
    private float[] m_rendererAlphas = [];

    private long m_blinkTimeMs;
    private long m_blinkDelayMs;
    private long m_lastBlinkTimeMs;

    /// <summary>What shows the weapon in its current state.</summary>
    protected SceneObject? StateSceneObject => GetStateSceneObject(State);

    protected bool TriggerAudio(AudioClip? clip)
    {
        if (m_audioSource.OrNull() is not { } source || clip == null)
        {
            return false;
        }
        source.PlayOneShot(clip);
        return true;
    }

    protected void TriggerAudioLooping(bool active, AudioClip? clip)
    {
        if (m_loopingAudioSource.OrNull() is not { } source)
        {
            return;
        }
        source.Stop();
        if (active && clip != null)
        {
            (source.Clip, source.Loop) = (clip, true);
            source.Play();
        }
    }

    /// <summary>Lets what sounds as long as the weapon is at work rise or fall; 1 is as it begins.</summary>
    protected void Hum(float pitch)
    {
        if (m_loopingAudioSource.OrNull() is { } source)
        {
            source.Pitch = pitch;
        }
    }

    protected static void TriggerPFX(ParticleSystem? effect, bool play)
    {
        if (effect.OrNull() is not { } particles || particles.IsPlaying == play)
        {
            return;
        }
        if (play)
        {
            particles.Play();
        }
        else
        {
            particles.Stop();
        }
    }

    /// <summary>Puts the weapon at its owner; with a multiplier it also turns with the owner's slide.</summary>
    protected void AlignToOwner(float oversteerMultiplier)
    {
        Quaternion rotation = oversteerMultiplier > 0
            ? Owner.TrackMovementController.SplineRotation * Maths.AngleAxis(Owner.Params.OversteeringAngle * oversteerMultiplier, Vector3.UnitY)
            : Owner.Transform.Rotation;
        Transform.SetPositionAndRotation(Owner.Transform.Position, rotation);
    }

    /// <summary>Fades what is seen of the weapon; 1 is solid.</summary>
    protected virtual void SetAlpha(float alpha)
    {
        for (int i = 0; i < m_renderers.Count; i++)
        {
            m_renderers[i].Alpha = m_rendererAlphas[i] * alpha;
        }
    }

    private SceneObject? GetStateSceneObject(ProjectileState state) => (state switch
    {
        ProjectileState.Dropping => m_chargeMesh,
        ProjectileState.Tracking => m_fireMesh,
        ProjectileState.Magnet => m_magnetMesh,
        _ => m_disperseMesh,
    }).OrNull();

    private void HideStateObjects()
    {
        for (ProjectileState state = ProjectileState.Dropping; state <= ProjectileState.Disperse; state++)
        {
            GetStateSceneObject(state).OrNull()?.SetActive(false);
        }
    }

    private void OnEnterState()
    {
        StateSceneObject.OrNull()?.SetActive(true);
        CameraStates camera = State switch
        {
            ProjectileState.Dropping => m_chargeCamera,
            ProjectileState.Tracking => m_fireCamera,
            ProjectileState.Magnet => m_magnetCamera,
            _ => m_disperseCamera,
        };
        if (Owner.IsFriendlyDominant && CameraStateMachine.Instance is { IsBehindCharacter: true } cameras && cameras.GetState != camera)
        {
            cameras.SetState(camera);
        }
    }

    /// <summary>An object that the next state shows as well stays in view.</summary>
    private void DeactivateStateSceneObject()
    {
        if (StateSceneObject is { } left && !ReferenceEquals(left, GetStateSceneObject(m_stateMachine.GetPendingState)))
        {
            left.SetActive(false);
        }
    }

    /// <summary>Only those that the template names: a <see cref="ModelView"/> without one makes its own too late.</summary>
    private void FindRenderers()
    {
        GetComponentsInChildren(true, m_renderers);
        m_rendererAlphas = [.. m_renderers.Select(renderer => renderer.Alpha)];
    }

    private float GetDeployAsGhostAlpha()
    {
        AnimationCurve? curve = !ShouldBeGhosted ? null : Owner.IsFriendlyDominant ? m_friendlyDominantGhostAlpha : m_friendlySupportiveGhostAlpha;
        return curve?.Evaluate(StateTime) ?? 1;
    }

    /// <summary>Some weapons blink before their end: longer before that of the player's own.</summary>
    private void SetBlinking(GlimletDefinition? definition)
    {
        m_blinkTimeMs = DisperseTimeMs;
        if (definition?.BlinkBeforeDisperse == true)
        {
            m_blinkTimeMs -= (long)BaseValue(Owner.IsFriendlyDominant ? GlimletBaseValueType.PlayerGlimletBlinkBeforeDisperseTimeMS
                : Owner.IsFriendly ? GlimletBaseValueType.FriendlyGlimletBlinkBeforeDisperseTimeMS : GlimletBaseValueType.OpponentGlimletBlinkBeforeDisperseTimeMS);
        }
        (m_lastBlinkTimeMs, m_blinkDelayMs) = (0, TimeUtils.SecondsToMilliseconds(m_blinkDelaySeconds));
    }

    private void ProcessObjectBlink()
    {
        long now = TimeUtils.SecondsToMilliseconds(Time.Now);
        if (RaceTimeMs < m_blinkTimeMs || m_lastBlinkTimeMs + m_blinkDelayMs >= now || StateSceneObject is not { } shown)
        {
            return;
        }
        m_lastBlinkTimeMs = now;
        m_blinkDelayMs = TimeUtils.SecondsToMilliseconds((shown.ActiveSelf ? 1 : m_blinkStateDelayMultiplier) * m_blinkDelaySeconds);
        shown.SetActive(!shown.ActiveSelf);
    }
}
