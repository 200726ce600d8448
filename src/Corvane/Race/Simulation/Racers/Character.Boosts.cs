using Corvane.Race.Track;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What makes a racer faster: the road, slipstreams and team-mates.</summary>
public partial class Character
{
    private readonly List<Character> m_slipstreamOwners = [];

    /// <summary>Comes after a dash pad gave the racer its boost.</summary>
    public FastAction<Dashpad>? OnHitDashpad { get; set; }

    /// <summary>Comes when a computer driver is up to something else.</summary>
    public FastAction<AIBehaviourIconTypes>? OnBehaviourIconChanged { get; set; }

    /// <summary>The racers in whose slipstream this one is.</summary>
    protected IReadOnlyList<Character> SlipstreamOwners => m_slipstreamOwners;

    public void SetNewBehaviour(AIBehaviourIconTypes icon) => OnBehaviourIconChanged.Invoke(icon);

    public void TriggerDashpadding(Dashpad dashpad)
    {
        if (!HasModifier(Modifier.SlipstreamMayhemLeader) && Params.TriggerDashpadding(dashpad.IsCharged))
        {
            (float seconds, CharacterEffectType effect) = dashpad.IsCharged
                ? (Params.DashpadChargedDurationInSecs, CharacterEffectType.CharacterDashPaddingCharged)
                : (Params.DashpadDurationInSecs, CharacterEffectType.CharacterDashPadding);
            ShowEffectFor(seconds, effect);
            AnimationController.TriggerBoost();
            Audio.TriggerBoost();
            OnHitDashpad.Invoke(dashpad);
        }
    }

    public void TriggerSpeedGate()
    {
        if (!HasModifier(Modifier.SlipstreamMayhemLeader) && Params.TriggerSpeedGate())
        {
            ShowEffectFor(Params.DashpadDurationInSecs, CharacterEffectType.CharacterSpeedGate);
            AnimationController.TriggerBoost();
            Audio.TriggerSpeedGateBoost();
        }
    }

    public void TriggerManualSpeedBoost(float additionalSpeed, float durationSec, CharacterEffectType effect)
    {
        if (Params.TriggerManualSpeedBoost(additionalSpeed, durationSec))
        {
            ShowEffectFor(Params.DashpadDurationInSecs, effect);
            AnimationController.TriggerBoost();
            Audio.TriggerBoost();
        }
    }

    /// <summary>Another racer is in this one's slipstream: both go faster.</summary>
    public void TriggerSlipStreamBoost(Character other, bool isStart, float? overriddenBoostPercent)
    {
        Params.TriggerSlipstream(overriddenBoostPercent);
        other.Params.TriggerSlipstream(overriddenBoostPercent);
        if (isStart)
        {
            other.OnStartSlipStreamBoost(this);
            AnimationController.TriggerBoost();
        }
    }

    public void OnStartSlipStreamBoost(Character from)
    {
        m_slipstreamOwners.AddUnique(from);
        if (m_slipstreamOwners.Count == 1)
        {
            ActivateEffect(CharacterEffectType.CharacterSlipstream, true);
        }
    }

    public void OnStopSlipStreamBoost(Character from)
    {
        if (m_slipstreamOwners.Remove(from) && m_slipstreamOwners.Count == 0)
        {
            ActivateEffect(CharacterEffectType.CharacterSlipstream, false);
        }
    }

    public void TriggerDefending() => ActivateEffect(CharacterEffectType.CharacterDefended, true);

    public void OnStopBeingDefended() => ActivateEffect(CharacterEffectType.CharacterDefended, false);

    /// <summary>A team-mate pulls the racer along after it was slowed.</summary>
    public void TakeSkimBoost(Characters provider)
    {
        if (Params.TriggerSkimBoost())
        {
            ShowEffectFor(Params.SkimBoostDurationInSecs, CharacterEffectType.CharacterSkimBoost);
            Invincibility.Trigger(Params.SkimBoostDurationInSecs, flash: true, playEffect: false);
            AnimationController.TriggerBoost();
        }
    }

    /// <summary>What drivers do for their team, by their nature. Leaders and rivals' drivers have none of it.</summary>
    private void AddProfileBehaviours()
    {
        if (SessionPlayer is not { } player || !(player.IsFriendlySupportive || player.IsNeutral))
        {
            return;
        }
        switch (Params.Profile)
        {
            case CharacterProfile.Defensive:
                SceneObject.AddComponent<SkimBoostProvider>().SetUp(this);
                SceneObject.AddComponent<DefenseProvider>().SetUp(this);
                break;
            case CharacterProfile.Supportive when !HasModifier(Modifier.SlipstreamMayhemLeader):
                CharacterDefaultParameters.Instance!.InstantiateSlipstreamProvider(Transform, Modifier.None).OrNull()?.Initialise(this);
                break;
            case CharacterProfile.Competitive:
                SceneObject.AddComponent<DashpadCharger>().SetUp(this);
                break;
        }
    }
}
