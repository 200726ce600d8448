namespace Corvane.Race.Ai;

/// <summary>Runs its children one after another.</summary>
public sealed class Behaviour_ActionSequence : Behaviour_Character
{
    public override bool CanLeave(AIMemory memory) => MemoryOf(memory).ActiveChildIndex is null;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        int start = 0;
        if (GetActiveChild(memory) is { } active)
        {
            if (!active.CanLeave(memory) && active.Update(memory, timeDelta) == BehaviourStates.Running)
            {
                return BehaviourStates.Running;
            }
            start = MemoryOf(memory).ActiveChildIndex!.Value + 1;
            LeaveActiveChild(memory);
        }
        BehaviourStates state = BehaviourStates.None;
        int next = FirstEnterable(memory, BehaviourList, start);
        if (next >= 0)
        {
            MemoryOf(memory).ActiveChildIndex = next;
            state = BehaviourList[next].Update(memory, timeDelta);
        }
        if (state != BehaviourStates.Running)
        {
            MemoryOf(memory).ActiveChildIndex = null;
            OnLeave(memory);
        }
        return state;
    }
}
