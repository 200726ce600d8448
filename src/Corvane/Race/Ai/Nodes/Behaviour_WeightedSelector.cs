/*
 * Draws one enterable child at random and runs it until it may be left or stops running, then
 * draws again. CalculateTotalWeighting collects the candidates and their weight sum in the
 * runner's WeightedSelector_Memory, and Choose draws from these, so the count must come before the
 * draw.
 */
namespace Corvane.Race.Ai;

/// <summary>Chooses among the children that can be entered by chance, according to their weights.</summary>
public sealed class Behaviour_WeightedSelector : Behaviour_Character
{
    /// <summary>
    /// Asking recounts the candidates in the runner's memory. As they all have weights above 0, a
    /// sum of 0 means that there are none.
    /// </summary>
    public override bool CanEnter(AIMemory memory) => CalculateTotalWeighting(memory).TotalWeighting != 0;

    protected override Node_Memory CreateMemory() => new WeightedSelector_Memory();

    protected override void OnEnter(AIMemory memory)
    {
        base.OnEnter(memory);
        MemoryOf(memory).ExitTime = 0;
    }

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
        WeightedSelector_Memory own = CalculateTotalWeighting(memory);
        if (own.ValidChildNodes.Count == 0)
        {
            return BehaviourStates.Failure;
        }
        own.ActiveChildIndex = Choose(memory, own);
        Behaviour_Base chosen = BehaviourList[own.ActiveChildIndex.Value];
        BehaviourStates state = chosen.Update(memory, timeDelta);
        // Keeps the later time, so a child with an earlier exit does not shorten the wait: 12 and
        // 9 leave 12.
        own.ExitTime = Math.Max(own.ExitTime, chosen.ExitTime(memory));
        if (CanLeave(memory))
        {
            OnLeave(memory);
        }
        return state;
    }

    private int Choose(AIMemory memory, WeightedSelector_Memory own)
    {
        // The first running sum above the draw wins. With weights 2 and 3, draws 0 and 1 take the
        // first child, and 2 to 4 the second.
        int drawn = Rng.Shared.Range(0, own.TotalWeighting), sum = 0;
        foreach (int child in own.ValidChildNodes)
        {
            sum += BehaviourList[child].BehaviourWeighting(memory);
            if (sum > drawn)
            {
                return child;
            }
        }
        // Reached when no sum exceeds the draw, as can happen if a weight, read anew in the loop,
        // has dropped since the count.
        return own.ValidChildNodes[^1];
    }

    private WeightedSelector_Memory CalculateTotalWeighting(AIMemory memory)
    {
        var own = (WeightedSelector_Memory)MemoryOf(memory);
        own.TotalWeighting = 0;
        own.ValidChildNodes.Clear();
        for (int i = 0; i < BehaviourList.Count; i++)
        {
            int weight = BehaviourList[i].BehaviourWeighting(memory);
            if (weight > 0 && BehaviourList[i].CanEnter(memory))
            {
                own.ValidChildNodes.Add(i);
                own.TotalWeighting += weight;
            }
        }
        return own;
    }
}
