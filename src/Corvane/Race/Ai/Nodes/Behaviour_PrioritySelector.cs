namespace Corvane.Race.Ai;

/// <summary>Runs the first child that can be entered, and looks again as soon as that one may be left or has ended.</summary>
public sealed class Behaviour_PrioritySelector : Behaviour_Character
{
    public override bool CanLeave(AIMemory memory) => MemoryOf(memory).ActiveChildIndex is null || IsPastExitTime(memory);

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (GetActiveChild(memory) is { } active)
        {
            if (!active.CanLeave(memory) && active.Update(memory, timeDelta) == BehaviourStates.Running)
            {
                return BehaviourStates.Running;
            }
            LeaveActiveChild(memory);
        }
        BehaviourStates state = BehaviourStates.None;
        int next = FirstEnterable(memory, BehaviourList);
        if (next >= 0)
        {
            MemoryOf(memory).ActiveChildIndex = next;
            state = BehaviourList[next].Update(memory, timeDelta);
            MemoryOf(memory).ExitTime = BehaviourList[next].ExitTime(memory);
        }
        if (CanLeave(memory))
        {
            OnLeave(memory);
        }
        return state;
    }
}
