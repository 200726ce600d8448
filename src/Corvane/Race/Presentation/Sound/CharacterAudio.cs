using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A racer's voice: its engine, its tyres, and the sounds of what happens to it.</summary>
public sealed class CharacterAudio : Component
{
    /// <summary>How much of a transition is heard before the engine falls back into its gear.</summary>
    private const float m_overlapDuration = 0.2f;

    private const string Drift = "drift";

    /// <summary>Rings that are taken together do not all sound: seven at once drown everything else.</summary>
    private const float LeastRingSeconds = 0.06f;

    /// <summary>What is left of all racers when the player is through, under the music of the results.</summary>
    private const float BehindResults = 0.15f;

    private readonly AudioSource m_trackedSFXSource = null!;
    private readonly AudioSource m_loopedSFXSource = null!;
    private readonly AudioSource m_trackSurfaceSFXSource = null!;
    private readonly AudioSource m_engineSFXSource = null!;
    private readonly AudioSource m_driftSFXSource = null!;
    private readonly AudioSource m_carSFXSource = null!;
    private readonly AudioSource m_impactSFXSource = null!;
    private AudioAction m_introRevs = new();
    private AudioAction m_introAcceleration = new();
    private AudioAction m_accelerationShort = new();
    private AudioAction m_defaultGear = new() { Loop = true, Volume = 0.8f, Pitch = 1.5f };
    private AudioAction m_skidShort = new();
    private AudioAction m_explosiveHit = new();
    private AudioAction m_boost = new();
    private AudioAction m_speedGateBoost = new();
    private AudioAction m_highRevs = new();
    private AudioAction m_driftBuild = new() { Loop = true };
    private AudioAction m_boostActive = new();
    private AudioAction m_driftBoost = new();
    private float m_nonDominantVolumeModifier = 0.6f;
    private EngineState m_engineState;
    private EngineState m_engineStateLastTick;
    private float m_stateTimeRemainingInSeconds;
    private DriftState m_driftStateLastTick;
    private Character m_character = null!;
    private float m_engineVolume = 1;
    private float m_effectVolume = 1;
    private float m_presence = 1;
    private double m_lastRing = double.NegativeInfinity;

    public enum EngineState { NewState, IntroRevs, IntroAcceleration, DefaultGear, AccelerationShort, HighRevs }

    public enum DriftState { NewState, Drifting, BoostActive, Boosting }

    private AudioSource[] All =>
        [m_trackedSFXSource, m_loopedSFXSource, m_trackSurfaceSFXSource, m_engineSFXSource, m_driftSFXSource, m_carSFXSource, m_impactSFXSource];

    /// <summary>Takes over the racer; all but the player's own are heard from where they are.</summary>
    public void Initialise(Character character)
    {
        m_character = character;
        SetSounds(EngineOf(character));
        TriggerIntroRevs();
        if (character.IsFriendlyDominant)
        {
            return;
        }
        // rivals stand back, and equal engines do not merge into one
        m_engineVolume = 0.5f;
        foreach (AudioAction engine in (AudioAction[])[m_introRevs, m_introAcceleration, m_accelerationShort, m_highRevs, m_defaultGear])
        {
            engine.Volume *= m_engineVolume;
        }
        m_defaultGear.Pitch *= 0.95f + (0.02f * character.CharacterSessionIndex);
        foreach (AudioSource source in All)
        {
            source.SpatialBlend = 1;
        }
        m_effectVolume = m_nonDominantVolumeModifier;
    }

    public void StopAllSounds() => Array.ForEach(All, source => source.Stop());

    /// <summary>The source on which an effect of the racer sounds.</summary>
    public AudioSource GetAudioSource(bool isLooped, bool isTrackSurface) =>
        isTrackSurface ? m_trackSurfaceSFXSource : isLooped ? m_loopedSFXSource : m_trackedSFXSource;

    /// <summary>The source on which effects of a kind sound.</summary>
    public AudioSource GetEffectAudioSource(CharacterEffect.AudioPoolType pool) =>
        GetAudioSource(pool == CharacterEffect.AudioPoolType.Looped, pool == CharacterEffect.AudioPoolType.TrackSurface);

    /// <summary>A ring is taken. All sound alike, in the key of the music.</summary>
    public void TriggerRing()
    {
        if (Time.Now - m_lastRing >= LeastRingSeconds && SoundTable.Find(nameof(CharacterEffectType.CharacterRingPickup)) is { } clip)
        {
            m_lastRing = Time.Now;
            m_trackedSFXSource.PlayOneShot(clip, pitch: MusicManager.Instance?.KeyPitch ?? 1);
        }
    }

    /// <summary>Follows the engine from one state to the next, once a frame.</summary>
    public void UpdateEngineState()
    {
        UpdateTransition();
        StepBack(m_character.CurrentSpeed / m_character.Params.TrackMaxSpeed);
    }

    /// <summary>Follows the drift from its build-up to the boost; the racer calls it when it turns.</summary>
    public void UpdateDriftState(bool isDrifting, bool isBoostActive, bool isBoosting)
    {
        DriftState state = isBoosting ? DriftState.Boosting : isBoostActive ? DriftState.BoostActive : isDrifting ? DriftState.Drifting : DriftState.NewState;
        m_driftSFXSource.Pitch = 0.9f + (0.3f * Math.Min(1, Math.Abs(m_character.GetNormalisedSteering())));
        if (state == m_driftStateLastTick)
        {
            return;
        }
        m_driftStateLastTick = state;
        switch (state)
        {
            case DriftState.BoostActive:
                TriggerAudio(m_impactSFXSource, m_boostActive, false);
                break;
            case DriftState.Drifting:
                TriggerAudio(m_driftSFXSource, m_driftBuild, false);
                break;
            default:
                m_driftSFXSource.Stop();
                if (state == DriftState.Boosting)
                {
                    TriggerAudio(m_impactSFXSource, m_driftBoost, false);
                    TriggerHighRevs();
                }
                break;
        }
    }

    public void TriggerIntroRevs() => m_engineState = EngineState.IntroRevs;

    /// <summary>The race begins.</summary>
    public void TriggerIntroAcceleration() => m_engineState = EngineState.IntroAcceleration;

    public void TriggerAccelerationShort() => m_engineState = EngineState.AccelerationShort;

    public void TriggerHighRevs() => m_engineState = EngineState.HighRevs;

    public void TriggerTrackEdgeHit()
    {
        TriggerAudio(m_impactSFXSource, m_skidShort, false);
        TriggerAccelerationShort();
    }

    /// <summary>The racer hit an obstacle or was hit by a weapon.</summary>
    public void TriggerExplosiveHit()
    {
        TriggerAudio(m_impactSFXSource, m_explosiveHit, false);
        TriggerAccelerationShort();
    }

    /// <summary>What a weapon sounds like that hits and goes on; others are heard as they end.</summary>
    public void TriggerWeaponHit(AudioClip? clip) => m_trackedSFXSource.PlayOneShot(clip);

    /// <summary>The racer got a boost from the road or gave itself one.</summary>
    public void TriggerBoost()
    {
        TriggerAudio(m_impactSFXSource, m_boost, false);
        TriggerHighRevs();
    }

    public void TriggerSpeedGateBoost()
    {
        TriggerAudio(m_driftSFXSource, m_speedGateBoost, false);
        TriggerHighRevs();
    }

    /// <summary>Gives the racer its engine and tyres.</summary>
    private void SetSounds(string engine)
    {
        m_driftBuild.Clip = Engine.Resources.Load<AudioClip>(Drift);
        m_defaultGear.Clip = Engine.Resources.Load<AudioClip>(engine);
        m_introRevs.Clip = Engine.Resources.Load<AudioClip>(engine + "_revs");
        m_introAcceleration.Clip = Engine.Resources.Load<AudioClip>(engine + "_start");
        m_accelerationShort.Clip = Engine.Resources.Load<AudioClip>(engine + "_pull");
        m_highRevs.Clip = Engine.Resources.Load<AudioClip>(engine + "_high");
    }

    private void UpdateTransition()
    {
        EngineState handled = m_engineStateLastTick;
        if (m_stateTimeRemainingInSeconds > 0)
        {
            m_stateTimeRemainingInSeconds = Math.Max(0, m_stateTimeRemainingInSeconds - Time.Delta);
            if (m_stateTimeRemainingInSeconds == 0)
            {
                m_engineState = m_engineStateLastTick = EngineState.DefaultGear;
                TriggerAudio(m_engineSFXSource, m_defaultGear, false);
                return;
            }
        }
        m_engineStateLastTick = m_engineState;
        if (m_engineState == handled)
        {
            return;
        }
        if (m_engineState == EngineState.DefaultGear)
        {
            TriggerAudio(m_engineSFXSource, m_defaultGear, false);
            return;
        }
        m_engineSFXSource.Volume = m_overlapDuration;
        m_carSFXSource.Stop();
        AudioAction? transition = m_engineState switch
        {
            EngineState.IntroRevs => m_introRevs,
            EngineState.IntroAcceleration => m_introAcceleration,
            EngineState.AccelerationShort => m_accelerationShort,
            EngineState.HighRevs => m_highRevs,
            _ => null,
        };
        if (transition is not null)
        {
            TriggerAudio(m_carSFXSource, transition, true);
        }
    }

    /// <summary>Lets all racers grow quiet when the player is through, and the road under the wheels sound as fast as they turn.</summary>
    /// <param name="speed">The speed as a share of the racer's top speed without a boost.</param>
    private void StepBack(float speed)
    {
        m_presence = Maths.MoveTowards(m_presence, RaceScene.Player is { IsFinished: true } ? BehindResults : 1, Time.Delta);
        (m_trackedSFXSource.Volume, m_loopedSFXSource.Volume) = (m_effectVolume * m_presence, m_presence);
        if (m_engineState == EngineState.DefaultGear)
        {
            m_engineSFXSource.Volume = m_defaultGear.Volume * m_presence;
        }
        (m_trackSurfaceSFXSource.Volume, m_trackSurfaceSFXSource.Pitch) = (Math.Min(1, speed) * m_engineVolume * m_presence, 0.8f + (0.4f * speed));
    }

    /// <summary>The rear part of the kart holds the engine. A neutral one sounds as its driver likes it.</summary>
    private static string EngineOf(Character character)
    {
        CarPart rear = character.SessionPlayer?.CarParts.Parts.GetValueOrDefault(CarPartType.Rear) ?? 0;
        return (CarPartDefinition.Get(rear)?.CarPartCategory, character.Params.Profile) switch
        {
            (CarPartCategory.Speed or CarPartCategory.SpeedGold, _) => "engine_speed",
            (CarPartCategory.Tech or CarPartCategory.TechGold, _) => "engine_technique",
            (CarPartCategory.Power or CarPartCategory.PowerGold, _) => "engine_power",
            (_, CharacterProfile.Competitive) => "engine_speed",
            (_, CharacterProfile.Defensive) => "engine_technique",
            (_, CharacterProfile.Aggressive) => "engine_power",
            _ => "engine_neutral",
        };
    }

    private void TriggerAudio(AudioSource source, AudioAction action, bool setStateTime)
    {
        if (action.Clip is not { } clip || (action.Loop && source.IsPlaying && source.Clip == clip))
        {
            return;                                                         // an engine that runs already goes on
        }
        (source.Clip, source.Loop, source.Volume, source.Pitch) = (clip, action.Loop, action.Volume * m_presence, action.Pitch);
        if (setStateTime)
        {
            m_stateTimeRemainingInSeconds = clip.Length * m_overlapDuration;
        }
        if (action.Loop)
        {
            source.Play();
        }
        else
        {
            source.PlayOneShot(clip);
        }
    }

    /// <summary>A sound and how it is played.</summary>
    public sealed class AudioAction
    {
        public AudioClip? Clip { get; set; }

        public bool Loop { get; set; }

        public float Volume { get; set; } = 1;

        public float Pitch { get; set; } = 1;
    }
}
