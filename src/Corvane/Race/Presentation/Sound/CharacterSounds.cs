using Corvane.Data;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Makes a racer heard: its engine, tyres and road follow its driving, and each of its effects has a sound.</summary>
public sealed class CharacterSounds : Component
{
    private const int RingSounds = 8;

    /// <summary>Rings in such quick succession climb up the scale.</summary>
    private const float RingSeriesSeconds = 1;

    private Character m_character = null!;
    private CharacterAudio m_audio = null!;
    private TrackSurfaceTypes m_surface;
    private float m_volume = 1;
    private float m_tune = 1;
    private double m_lastRing = double.NegativeInfinity;
    private int m_ring;

    protected override void Awake()
    {
        m_character = GetComponent<Character>()!;
        m_audio = GetComponent<CharacterAudio>()!;
        QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
        QXEventDispatch.RegisterInterest("EndRunning", this);
    }

    protected override void LateUpdate()
    {
        if (!m_character.IsInitialised || TimeScaler.IsTimePaused())
        {
            return;
        }
        CharacterParameters handling = m_character.Params;
        m_audio.UpdateEngineState();
        m_audio.UpdateDriftState(handling.IsDrifting, handling.IsDriftBoostReady, handling.IsDriftBoosting);
        m_audio.FollowSpeed(m_character.CurrentSpeed / handling.TrackMaxSpeed, m_volume, m_tune);
        m_audio.FollowDrift(Math.Min(1, Math.Abs(handling.SteeringAngle / handling.SteeringMaxAngle)));
        FollowSurface();
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        if (!m_character.IsFriendlyDominant)
        {
            // rivals stand back, and equal engines do not merge into one
            (m_volume, m_tune) = (0.5f, 0.95f + (0.02f * m_character.CharacterSessionIndex));
        }
        m_audio.Initialise(m_character);
        m_audio.SetSounds(EngineOf(m_character.Params.Profile), "drift");
        m_character.OnEffectTriggered += OnEffect;
        m_audio.TriggerIntroRevs();
    }

    private void Event_OnEnterRunning() => m_audio.TriggerIntroAcceleration();

    private void Event_EndRunning() => m_audio.StopAllSounds();

    private static string EngineOf(CharacterProfile profile) => profile switch
    {
        CharacterProfile.Aggressive => "engine_power",
        CharacterProfile.Competitive => "engine_speed",
        CharacterProfile.Defensive => "engine_technique",
        _ => "engine_neutral",
    };

    private void OnEffect(CharacterEffectType effect, bool play)
    {
        if (SoundTable.Find(effect.GetString(), effect == CharacterEffectType.CharacterRingPickup ? NextRing() : 0) is not { } clip)
        {
            return;
        }
        bool loops = SoundTable.IsLoop(clip);
        AudioSource source = m_audio.GetAudioSource(loops, false);
        if (!loops)
        {
            if (play)
            {
                source.PlayOneShot(clip);
            }
            return;
        }
        if (play && (source.Clip != clip || !source.IsPlaying))
        {
            (source.Clip, source.Loop) = (clip, true);
            source.Play();
        }
        else if (!play && source.Clip == clip)
        {
            source.Stop();
        }
    }

    private int NextRing()
    {
        m_ring = Time.Now - m_lastRing < RingSeriesSeconds ? Math.Min(m_ring + 1, RingSounds - 1) : 0;
        m_lastRing = Time.Now;
        return m_ring;
    }

    /// <summary>The wheels sound as the road under them; in the air they are silent.</summary>
    private void FollowSurface()
    {
        TrackSurfaceTypes surface = m_character.IsInAir ? 0 : m_character.TrackMovementController.GetTrackSurfaceType();
        if (surface == m_surface)
        {
            return;
        }
        m_surface = surface;
        AudioSource source = m_audio.GetAudioSource(true, true);
        source.Clip = surface == 0 ? null : SoundTable.Find("TrackSurface" + surface.GetString());
        source.Loop = true;
        source.Play();
    }
}
