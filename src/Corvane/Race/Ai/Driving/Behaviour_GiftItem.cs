using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Gives what the racer holds to the leader of its team.</summary>
public sealed class Behaviour_GiftItem : Behaviour_Character
{
    public override bool CanEnter(AIMemory memory) =>
        memory.GetInputField(AIMemoryTypes.ItemHeld, 0) != 0 && TeamLeader(memory).OrNull()?.Params.CanReceiveGiftPowerup() == true;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (TeamLeader(memory) is not { } leader || !leader.Params.CanCollectPowerup(out _))
        {
            return BehaviourStates.Failure;
        }
        memory.SetPersistentField(AIMemoryTypes.GiftRecipient, leader);
        return BehaviourStates.Success;
    }
}
