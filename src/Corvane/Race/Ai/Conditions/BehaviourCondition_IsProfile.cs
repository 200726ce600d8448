using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Has the runner a certain way of driving?</summary>
public sealed class BehaviourCondition_IsProfile : BehaviourCondition_Base
{
    public CharacterProfile Profile;

    public override bool TestCondition(AIMemory memory) => memory.GetInputField(AIMemoryTypes.Profile, 0) == (int)Profile;
}
