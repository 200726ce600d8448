using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Fires what the racer holds.</summary>
public sealed class Behaviour_FireWeapon : Behaviour_Character
{
    public override bool CanLeave(AIMemory memory) => true;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (memory.GetInputField(AIMemoryTypes.ItemHeld, 0) == 0)
        {
            return BehaviourStates.Failure;
        }
        memory.SetOutputField(AIMemoryTypes.ShouldFireItem, true);
        return BehaviourStates.Success;
    }
}
