using Corvane.Race.Net;

namespace Corvane.Race.Simulation;

/// <summary>The slipstream of a racer: draws its team-mates on while they drive in it.</summary>
public sealed class SlipstreamTrailProvider : TrailProvider
{
    /// <summary>So much wider than it looks.</summary>
    private const float Margin = 0.75f;

    private bool m_ignoreSpeedRequirement;
    private float? m_slipstreamDurationInSecs;
    private float? m_slipstreamSpeedBoostPercent;

    protected override float TrailLifetime => m_slipstreamDurationInSecs ?? Owner.Params.SlipstreamDurationInSecs;

    protected override bool TrailValidToBeActive => RaceScene.Session is { IsRunning: true }
        && (m_ignoreSpeedRequirement
            || (Owner.CurrentSpeed >= Owner.Params.TrackMaxSpeed * Owner.Params.SlipstreamActivateSpeedPercent * 0.01f && !Owner.Params.DamageModifierActive));

    /// <summary>Sets what differs from a racer's usual slipstream, then begins.</summary>
    public void InitialiseWithParams(Character owner, float? width, float? durationInSecs, float? speedBoostPercent, bool ignoreSpeedRequirement, Material? material)
    {
        (m_slipstreamDurationInSecs, m_slipstreamSpeedBoostPercent, m_ignoreSpeedRequirement) = (durationInSecs, speedBoostPercent, ignoreSpeedRequirement);
        if (width is { } metres)
        {
            SetWidths(metres, metres + Margin);
        }
        if (material != null && TrailRenderer != null)
        {
            TrailRenderer.SharedMaterial = material;
        }
        Initialise(owner);
    }

    protected override bool CharacterCanEnterTrail(Character character) => character.IsFriendly || Owner.IsNeutral;

    protected override void UpdateCharacterInTrail(Character character, bool isStart) => Owner.TriggerSlipStreamBoost(character, isStart, m_slipstreamSpeedBoostPercent);

    protected override void OnCharacterTrailExit(Character character) => character.OnStopSlipStreamBoost(Owner);

    protected override void OnCharacterTrailEntered() => Owner.OnStartSlipStreamBoost(Owner);

    protected override void OnCharacterTrailEmpty() => Owner.OnStopSlipStreamBoost(Owner);
}
