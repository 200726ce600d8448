using Corvane.Data;
using Corvane.Input;
using Corvane.Platform;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>What is seen, heard and felt when something happens to a racer. All racers share its instances.</summary>
public sealed class CharacterEffect
{
    public const CharacterEffectType EffectNone = 0;

    private const int OftenAtOnce = 6;

    /// <summary>Semitones by which noises differ from time to time.</summary>
    private const float Variation = 0.5f;

    private readonly CharacterEffectType m_characterEffectType;
    private readonly List<ParticleEffect> m_particleEffects = [];
    private readonly List<AudioClip> m_effectSFXList = [];
    private readonly SupportedFeatures.UserDefinedQualitySetting m_minQualityPresets;
    private readonly AlternativePlayOption m_play = AlternativePlayOption.Always;
    private readonly VibrationEvent m_vibrationEvent = VibrationEvent.None;
    private readonly bool m_limitToOnePerFrameAnyQuality;
    private readonly bool m_limitToOnePerFrame;
    private readonly bool m_limitMaxActive;
    private readonly int m_limitPerPlayer = 1;
    private readonly bool m_priorityEffect;
    private AudioClip? m_effectSFX;
    private AudioPoolType m_audioPool;
    private double m_lastPlayedFX = -1;

    public CharacterEffect()
    {
    }

    /// <summary>How far a drift is charged matters to its driver alone.</summary>
    private bool IsForDriverAlone => m_characterEffectType is CharacterEffectType.CharacterDriftBoostChargePhase1 or CharacterEffectType.CharacterDriftBoostChargePhase2 or CharacterEffectType.CharacterDriftBoostChargePhase3;

    /// <summary>What rattles and crashes is never quite the same twice; what is sung stays in tune.</summary>
    private bool IsNoise => m_characterEffectType is CharacterEffectType.CharacterCarCollision or CharacterEffectType.CharacterDashPadding or CharacterEffectType.CharacterDriftBoostTriggered
        or CharacterEffectType.CharacterLandFromJump or CharacterEffectType.CharacterLandFromFall
        or CharacterEffectType.ObstacleSmall or CharacterEffectType.ObstacleMedium or CharacterEffectType.ObstacleLarge;

    /// <summary>Makes an effect that is only heard.</summary>
    public CharacterEffect(CharacterEffectType type) => m_characterEffectType = type;

    /// <summary>On which of a racer's sources an effect sounds.</summary>
    public enum AudioPoolType { OneShot, Looped, TrackSurface, RandomOneShot }

    /// <summary>Who shows the effect where the quality is too low for it.</summary>
    public enum AlternativePlayOption { Never, OnlyForLocalPlayer, Always }

    public CharacterEffectType GetEffectType => m_characterEffectType;

    /// <summary>Takes the sound that the recipes give to the effect's name, unless it has one. Rings are heard one by one, for which the racer cares.</summary>
    public void FindSound()
    {
        if (m_characterEffectType != CharacterEffectType.CharacterRingPickup && m_effectSFX == null && m_effectSFXList.Count == 0 && SoundTable.Find(m_characterEffectType.GetString()) is { } clip)
        {
            m_effectSFX = clip;
            m_audioPool = m_characterEffectType.GetString().StartsWith("TrackSurface", StringComparison.Ordinal) ? AudioPoolType.TrackSurface
                : SoundTable.IsLoop(clip) ? AudioPoolType.Looped : m_audioPool;
        }
    }

    /// <summary>Makes as many instances as are often seen at once, while the race loads.</summary>
    public void Prepare(Transform parent)
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        foreach (ParticleEffect effect in m_particleEffects)
        {
            for (int i = 0; i < effect.NumberToSpawn * OftenAtOnce && HasRoomFor(effect); i++)
            {
                effect.Spawn(parent, owner: null);
            }
        }
    }

    public bool CanPlay(Character character)
    {
        bool playedNow = m_lastPlayedFX == Time.Now;
        return SupportedFeatures.MeetQualityRequirement(m_minQualityPresets)
            ? !(m_limitToOnePerFrameAnyQuality && playedNow)
            : !(m_limitToOnePerFrame && playedNow) && (m_play == AlternativePlayOption.Always || (m_play == AlternativePlayOption.OnlyForLocalPlayer && character.IsFriendlyDominant));
    }

    /// <param name="parent">Holds instances that are made anew.</param>
    /// <param name="character">The racer that shows the effect.</param>
    /// <param name="colours">The racer's colours.</param>
    /// <param name="scale">How large the racer needs its effects.</param>
    public void Play(Transform parent, Character character, CharacterColors colours, float scale)
    {
        if (!CanPlay(character))
        {
            return;
        }
        m_lastPlayedFX = Time.Now;
        if (SceneRenderer.Current is not null)
        {
            foreach (ParticleEffect effect in m_particleEffects)
            {
                for (int i = 0; i < effect.NumberToSpawn; i++)
                {
                    PlayParticles(effect, parent, character, colours, scale);
                }
            }
        }
        PlaySound(character);
        if (character.IsFriendlyDominant)
        {
            VibrationManager.Instance.OrNull()?.TriggerEvent(m_vibrationEvent);
        }
    }

    /// <summary>Ends what the racer shows of the effect.</summary>
    public void Stop(Character character)
    {
        foreach (ParticleEffect effect in m_particleEffects)
        {
            if (effect.FindOf(character) is { } shown)
            {
                effect.Release(shown);
            }
        }
        if (m_audioPool is AudioPoolType.Looped or AudioPoolType.TrackSurface && character.GetEffectAudioSource(m_audioPool) is { } source && source.Clip == m_effectSFX)
        {
            source.Stop();
        }
    }

    /// <summary>Lets what the racer shows of the effect throw out nothing for a while.</summary>
    public void EnablePFXEmissions(Character character, bool enable)
    {
        foreach (ParticleEffect effect in m_particleEffects)
        {
            foreach (SpawnEffect spawned in effect.SpawnEffects)
            {
                if (spawned.Owner == character && spawned.Effect.IsPlaying)
                {
                    ParticleManager.Instance!.SetEmissionEnabled(spawned.Effect, enable);
                }
            }
        }
    }

    /// <summary>Whether there may be another instance.</summary>
    private bool HasRoomFor(ParticleEffect effect) => !m_limitMaxActive || effect.SpawnEffects.Count < m_limitPerPlayer;

    /// <summary>Puts an instance at the racer before it starts, so that it begins in the right place; frees the farthest one when there are too many.</summary>
    private void PlayParticles(ParticleEffect effect, Transform parent, Character character, CharacterColors colours, float scale)
    {
        SpawnEffect? instance = effect.FindStopped();
        if (instance is null && HasRoomFor(effect))
        {
            instance = effect.Spawn(parent, character);
        }
        instance ??= effect.StopFurthestActive();
        if (instance is null)
        {
            return;
        }
        effect.Attach(instance, character);
        instance.Colours.OrNull()?.Apply(colours);
        instance.Scale.OrNull()?.Apply(scale);
        Vector3 velocity = character.Transform.Forward * character.CurrentSpeed;
        if (!ParticleManager.Instance!.PlayAndTrackParticle(instance.Effect, m_priorityEffect, velocity)
            && !(effect.StopFurthestActive() is not null && ParticleManager.Instance.PlayAndTrackParticle(instance.Effect, m_priorityEffect, velocity)))
        {
            effect.Release(instance);
        }
    }

    private void PlaySound(Character character)
    {
        AudioSource source = character.Audio.GetEffectAudioSource(m_audioPool);
        AudioClip? clip = m_audioPool == AudioPoolType.RandomOneShot && m_effectSFXList.Count > 0 ? m_effectSFXList[Random.Shared.Next(m_effectSFXList.Count)] : m_effectSFX;
        if (clip == null || (IsForDriverAlone && !character.IsFriendlyDominant))
        {
            return;
        }
        if (m_audioPool is AudioPoolType.OneShot or AudioPoolType.RandomOneShot)
        {
            source.PlayOneShot(clip, pitch: IsNoise ? MathF.Pow(2, ((2 * Random.Shared.NextSingle()) - 1) * Variation / 12) : 1);
            return;
        }
        (source.Clip, source.Loop) = (clip, true);
        source.Play();
    }

    /// <summary>A part of an effect that is seen, at one place of the racer.</summary>
    public sealed class ParticleEffect
    {
        private readonly CharacterEmitters.Location m_location = CharacterEmitters.Location.Character;
        private readonly SceneObject? m_effectTemplate;
        private readonly int m_numberToSpawn = 1;

        public CharacterEmitters.Location Location => m_location;

        public SceneObject? EffectTemplate => m_effectTemplate;

        public int NumberToSpawn => m_numberToSpawn;

        /// <summary>All instances, whoever shows them.</summary>
        public List<SpawnEffect> SpawnEffects { get; } = new(8);

        internal SpawnEffect? FindOf(Character owner)
        {
            foreach (SpawnEffect spawned in SpawnEffects)
            {
                if (spawned.Owner == owner)
                {
                    return spawned;
                }
            }
            return null;
        }

        internal SpawnEffect? FindStopped()
        {
            foreach (SpawnEffect spawned in SpawnEffects)
            {
                if (!spawned.Effect.IsPlaying)
                {
                    return spawned;
                }
            }
            return null;
        }

        internal SpawnEffect? Spawn(Transform parent, Character? owner)
        {
            if (m_effectTemplate == null)
            {
                return null;
            }
            ParticleSystem effect = EngineObject.Instantiate(m_effectTemplate, parent).GetComponent<ParticleSystem>()!;
            effect.SceneObject.WakeUp();
            effect.SceneObject.SetActive(false);
            SpawnEffects.Add(new SpawnEffect(effect) { Owner = owner });
            return SpawnEffects[^1];
        }

        internal void Attach(SpawnEffect instance, Character character)
        {
            Detach(instance);
            character.Emitters.Attach(m_location, instance.Effect.Transform);
            instance.Owner = character;
        }

        internal void Release(SpawnEffect instance)
        {
            ParticleManager.Instance!.StopAndDeactivateParticle(instance.Effect);
            Detach(instance);
        }

        /// <summary>Frees the playing instance that is farthest from the player, or gives null when none plays.</summary>
        internal SpawnEffect? StopFurthestActive()
        {
            (SpawnEffect? furthest, float most) = (null, 0);
            Vector3 player = RaceScene.Player?.CurrentPosition ?? default;
            foreach (SpawnEffect spawned in SpawnEffects)
            {
                float distance = spawned.Effect.IsPlaying ? Vector3.DistanceSquared(spawned.Effect.Transform.Position, player) : 0;
                (furthest, most) = distance > most ? (spawned, distance) : (furthest, most);
            }
            if (furthest is not null)
            {
                Release(furthest);
            }
            return furthest;
        }

        private void Detach(SpawnEffect instance)
        {
            instance.Owner.OrNull()?.Emitters.Detach(m_location, instance.Effect.Transform);
            instance.Owner = null;
        }
    }

    /// <summary>An instance of an effect's template, and the racer that shows it.</summary>
    public sealed class SpawnEffect(ParticleSystem effect)
    {
        public ParticleSystem Effect => effect;

        public Character? Owner { get; set; }

        internal ParticleColorOverride? Colours { get; } = effect.GetComponent<ParticleColorOverride>();

        internal ParticleScaleOverride? Scale { get; } = effect.GetComponent<ParticleScaleOverride>();
    }
}
