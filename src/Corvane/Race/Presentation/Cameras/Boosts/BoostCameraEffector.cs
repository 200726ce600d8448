/*
 * Turns the effects of one racer into boost pushes on the camera. Start subscribes to the
 * Character found through its parents, and only if that is the friendly dominant one; an effect is
 * then looked up in the table, and its push is started through CameraController or ended. The
 * action that ends a push is kept per camera type, not per effect.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lets the boosts of the player's racer push the camera.</summary>
public sealed class BoostCameraEffector : Component
{
    /// <summary>
    /// Effects that are missing here do not touch the camera. Those that share a type also share
    /// one slot in m_trackEffects.
    /// </summary>
    private static readonly Dictionary<CharacterEffectType, BoostCameraTypes> s_cameraTypes = new()
    {
        [CharacterEffectType.CharacterObstacleBoost] = BoostCameraTypes.ObstacleDestroyed,
        [CharacterEffectType.PowerupBoostGrimbotBlastFire] = BoostCameraTypes.BoostGrimbotBlast,
        [CharacterEffectType.CharacterDriftBoostTriggered] = BoostCameraTypes.Driftboost,
        [CharacterEffectType.CharacterHyperDriftBoostTriggered] = BoostCameraTypes.Driftboost,
        [CharacterEffectType.CharacterDashPaddingCharged] = BoostCameraTypes.DashpadCharged,
        [CharacterEffectType.CharacterDashPadding] = BoostCameraTypes.Dashpad,
        [CharacterEffectType.CharacterSpeedGate] = BoostCameraTypes.Dashpad,
        [CharacterEffectType.CharacterSkimBoost] = BoostCameraTypes.SkimBoost,
        [CharacterEffectType.CharacterSlipstream] = BoostCameraTypes.Slipstream,
        [CharacterEffectType.PowerupBoostSpeedFire] = BoostCameraTypes.BoostWhite,
        [CharacterEffectType.PowerupBoostDrillFire] = BoostCameraTypes.BoostDrill,
    };

    /// <summary>For each kind what lets go of its last push.</summary>
    private readonly Dictionary<BoostCameraTypes, Action?> m_trackEffects = [];
    private Character? m_character;

    protected override void Start()
    {
        m_character = GetComponentInParent<Character>();
        if (m_character is { IsFriendlyDominant: true })
        {
            m_character.OnEffectTriggered += OnEffectTriggered;
        }
    }

    private void OnEffectTriggered(CharacterEffectType effect, bool play)
    {
        if (!s_cameraTypes.TryGetValue(effect, out BoostCameraTypes type))
        {
            return;
        }
        // The earlier push of this kind is let go before a new one begins: a hyper drift boost
        // during a drift boost ends the first and starts its own. The entry is null after a stop,
        // without a camera, or for a one-shot boost, which ends by itself.
        m_trackEffects.GetValueOrDefault(type)?.Invoke();
        m_trackEffects[type] = play ? CameraController.Instance.OrNull()?.AddBoostEffect(type) : null;
    }
}
