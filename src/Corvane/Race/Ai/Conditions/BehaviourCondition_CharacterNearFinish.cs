using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Has the runner more than so many metres to go?</summary>
public sealed class BehaviourCondition_CharacterNearFinish : BehaviourCondition_Base
{
    public float MaxDistance;

    public override bool TestCondition(AIMemory memory) =>
        Runner(memory) is { } runner && RaceScene.Road.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex) > MaxDistance;
}
