using Corvane.Data.Racing;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>
/// Leads a field that nothing can stop: racers drive in the leader's wide slipstream, and dodge what it drops at times that are alike on
/// every device; the one that drives the leader fires.
/// </summary>
public sealed class SlipstreamMayhemLeaderEvent(Character owner, GameplayModifierDefinition definition) : CharacterModifierEvent(owner)
{
    private const int MaxSkippedTriggers = 10;

    /// <summary>The warning stays so long after the power-up is fired.</summary>
    private const int WarningOverlapMs = 500;

    private readonly int m_delayMinMs = TimeUtils.DeltaSecondsToMilliseconds(definition.GlimletTriggerDelayMinSec);
    private readonly int m_delayMaxMs = TimeUtils.DeltaSecondsToMilliseconds(Math.Max(definition.GlimletTriggerDelayMinSec, definition.GlimletTriggerDelayMaxSec ?? float.MaxValue));
    private Random m_random = new(0);
    private SceneObject? m_warningIndicator;
    private SlipstreamTrailProvider? m_slipstreamTrailProvider;
    private long? m_nextTriggerTimeMs;
    private long m_deactivateWarningTimeMs;

    protected override bool OnStart()
    {
        if (definition.Glimlet == 0)
        {
            return false;
        }
        Owner.Params.OverrideProfile(CharacterProfile.Supportive);
        Owner.TriggerPowerupEffect(Glimlet.ShieldGhost, true);
        Owner.AddIgnoredLayerCollision(Layers.Find("Placeables"));
        Owner.Invincibility.Trigger(float.MaxValue, flash: false, playEffect: false);
        m_warningIndicator = EngineObject.Instantiate(Engine.Resources.Load<SceneObject>("target_warning")!, Owner.Transform);
        m_warningIndicator.SetActive(false);
        m_slipstreamTrailProvider = CharacterDefaultParameters.Instance!.InstantiateSlipstreamProvider(Owner.Transform, CharacterBase.Modifier.SlipstreamMayhemLeader);
        m_slipstreamTrailProvider.OrNull()?.InitialiseWithParams(
            Owner, definition.SlipstreamWidth, definition.SlipstreamLifetimeSec, definition.SlipstreamSpeedBoostPercent, ignoreSpeedRequirement: true, material: null);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterFullRaceFinished, this);
        return true;
    }

    protected override void OnUpdate()
    {
        if (m_nextTriggerTimeMs is not { } next)
        {
            return;
        }
        long now = RaceScene.Session.FixedServerTimeMilliseconds;
        if (next < now)
        {
            if (Owner.IsLocal)
            {
                RaceScene.Weapons.Activate(definition.Glimlet, 1, Owner, isForced: true, level: definition.GlimletLevel);
            }
            for (int i = 0; i < MaxSkippedTriggers && next < now; i++)
            {
                next += Delay();
            }
            m_nextTriggerTimeMs = next;
        }
        if (!m_warningIndicator!.ActiveSelf && next >= now && next - TimeUtils.DeltaSecondsToMilliseconds(definition.GlimletWarningDelaySec) < now)
        {
            ShowWarning(true);
            m_deactivateWarningTimeMs = next + WarningOverlapMs;
        }
        else if (m_warningIndicator.ActiveSelf && m_deactivateWarningTimeMs < now)
        {
            ShowWarning(false);
        }
    }

    /// <summary>The trail lights up with the rings round the leader: racers in it look at the road, not up.</summary>
    private void ShowWarning(bool isShown)
    {
        m_warningIndicator!.SetActive(isShown);
        if (m_slipstreamTrailProvider.OrNull()?.TrailAnimator is { } colours)
        {
            (isShown ? colours.PlayIn : (Action)colours.PlayOut)();
        }
    }

    private int Delay() => m_random.Next(m_delayMinMs, m_delayMaxMs);

    private void Event_OnEnterRunning()
    {
        long start = RaceScene.Session.StartTimeMilliseconds;
        m_random = new Random(unchecked((int)start));
        m_nextTriggerTimeMs = start + Delay();
    }

    private void Event_OnEnterFullRaceFinished()
    {
        m_nextTriggerTimeMs = null;
        ShowWarning(false);
    }
}
