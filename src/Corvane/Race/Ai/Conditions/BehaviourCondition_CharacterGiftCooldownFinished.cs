using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Would the leader of the runner's team take a gift now?</summary>
public sealed class BehaviourCondition_CharacterGiftCooldownFinished : BehaviourCondition_Base
{
    public override bool TestCondition(AIMemory memory) =>
        Runner(memory) is { } runner && TeamLeader(memory) is { } leader && leader != runner && leader.Params.CanReceiveGiftPowerup();
}
