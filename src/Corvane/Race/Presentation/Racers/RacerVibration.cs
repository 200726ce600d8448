/*
 * Turns effects of the parent Character into vibrations of the device. Start subscribes only if
 * that racer is the friendly dominant one, so the others' effects are not felt through this
 * component. OnEffect then looks the effect up in a fixed table and hands the match to the
 * VibrationManager.
 */
using Corvane.Platform;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lets players feel what happens to their racer.</summary>
public sealed class RacerVibration : Component
{
    /// <summary>
    /// An effect that is not listed is not felt. Several may share one vibration, as both sides of
    /// the track's edge do. A key written twice would not fail: the later entry would win.
    /// </summary>
    private static readonly Dictionary<CharacterEffectType, VibrationEvent> s_events = new()
    {
        [CharacterEffectType.CharacterRingsDropped] = VibrationEvent.DamageRings,
        [CharacterEffectType.CharacterNoRingsDropped] = VibrationEvent.DamageNoRings,
        [CharacterEffectType.ObstacleSmall] = VibrationEvent.ObstacleLight,
        [CharacterEffectType.ObstacleMedium] = VibrationEvent.ObstacleMedium,
        [CharacterEffectType.ObstacleLarge] = VibrationEvent.ObstacleHeavy,
        [CharacterEffectType.CharacterTrackEdgeGrindLeft] = VibrationEvent.TrackEdgeImpact,
        [CharacterEffectType.CharacterTrackEdgeGrindRight] = VibrationEvent.TrackEdgeImpact,
        [CharacterEffectType.CharacterLandFromJump] = VibrationEvent.JumpLand,
        [CharacterEffectType.CharacterLandFromFall] = VibrationEvent.JumpLand,
        [CharacterEffectType.CharacterDashPadding] = VibrationEvent.BoostPad,
        [CharacterEffectType.CharacterSpeedGate] = VibrationEvent.BoostPad,
        [CharacterEffectType.CharacterDashPaddingCharged] = VibrationEvent.BoostPadCharged,
        [CharacterEffectType.CharacterPowerupPickUpCollect] = VibrationEvent.ItemCapsuleCollect,
        [CharacterEffectType.CharacterRingPickup] = VibrationEvent.RingCollect,
        [CharacterEffectType.CharacterSkimBoost] = VibrationEvent.SkimBoost,
        [CharacterEffectType.CharacterSlipstream] = VibrationEvent.SlipstreamEnter,
        [CharacterEffectType.CharacterDriftBoostReady] = VibrationEvent.ChargeBoostReady,
        [CharacterEffectType.CharacterHyperDriftBoostReady] = VibrationEvent.ChargeBoostReady,
        [CharacterEffectType.CharacterDriftBoostTriggered] = VibrationEvent.ChargeBoostUse,
        [CharacterEffectType.CharacterHyperDriftBoostTriggered] = VibrationEvent.ChargeBoostUse,
    };

    protected override void Start()
    {
        // Read once, so the racer has to be known as friendly dominant before Start runs.
        if (GetComponentInParent<Character>() is { IsFriendlyDominant: true } racer)
        {
            racer.OnEffectTriggered += OnEffect;
        }
    }

    private static void OnEffect(CharacterEffectType effect, bool play)
    {
        // The end of an effect comes with play false and is passed over, so a landing is felt once
        // and not again when its effect stops.
        if (play && s_events.TryGetValue(effect, out VibrationEvent happened))
        {
            VibrationManager.Instance.OrNull()?.TriggerEvent(happened);
        }
    }
}
