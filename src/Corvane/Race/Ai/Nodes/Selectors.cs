/*
 * Holds three ways for a node to pick which child runs: by list order, by weighted chance, and in
 * sequence. Their updates share one pattern: a running child keeps its turn until it may be left
 * or stops running, then it is left and a successor is sought and updated in the same call. The
 * active index and the exit time live in the runner's memory, not in the node.
 */
namespace Corvane.Race.Ai;

/// <summary>Runs the first child that can be entered, and looks again as soon as that one may be left or has ended.</summary>
public sealed class Behaviour_PrioritySelector : Behaviour_Character
{
    /// <summary>
    /// Without a running child there is nothing to wait for, so the exit time counts only while one
    /// is active.
    /// </summary>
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
        // None is the result when no child can be entered.
        BehaviourStates state = BehaviourStates.None;
        int next = FirstEnterable(memory, BehaviourList);
        if (next >= 0)
        {
            MemoryOf(memory).ActiveChildIndex = next;
            state = BehaviourList[next].Update(memory, timeDelta);
            // The exit time follows the new child even when it is earlier than the one before.
            MemoryOf(memory).ExitTime = BehaviourList[next].ExitTime(memory);
        }
        if (CanLeave(memory))
        {
            OnLeave(memory);
        }
        return state;
    }
}

/// <summary>Chooses among the children that can be entered by chance, according to their weights.</summary>
public sealed class Behaviour_WeightedSelector : Behaviour_Character
{
    /// <summary>
    /// Refills the runner's candidate list as a side effect; the sum is 0 when no child has a
    /// weight above 0 and can be entered.
    /// </summary>
    public override bool CanEnter(AIMemory memory) => CalculateTotalWeighting(memory).TotalWeighting != 0;

    protected override Node_Memory CreateMemory() => new WeightedSelector_Memory();

    protected override void OnEnter(AIMemory memory)
    {
        base.OnEnter(memory);
        // Clears the exit time after the base entry, so that the first chosen child sets it.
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
            // With an empty list Choose would have nothing to draw from or fall back on.
            return BehaviourStates.Failure;
        }
        own.ActiveChildIndex = Choose(memory, own);
        Behaviour_Base chosen = BehaviourList[own.ActiveChildIndex.Value];
        BehaviourStates state = chosen.Update(memory, timeDelta);
        own.ExitTime = Math.Max(own.ExitTime, chosen.ExitTime(memory));
        if (CanLeave(memory))
        {
            OnLeave(memory);
        }
        return state;
    }

    private int Choose(AIMemory memory, WeightedSelector_Memory own)
    {
        // Each child owns a stretch as long as its weight. For weights 1, 4 and 5 the sums are 1,
        // 5 and 10, so a draw of 3 takes the second child.
        int drawn = Rng.Shared.Range(0, own.TotalWeighting), sum = 0;
        foreach (int child in own.ValidChildNodes)
        {
            sum += BehaviourList[child].BehaviourWeighting(memory);
            if (sum > drawn)
            {
                return child;
            }
        }
        // The last candidate stands in when the weights, read again above, add up to no more than
        // the draw.
        return own.ValidChildNodes[^1];
    }

    /// <summary>
    /// Rebuilds list and sum from nothing, so the two match. The weight is tested first, which
    /// spares children of weight 0 or less the CanEnter call.
    /// </summary>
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

/// <summary>Runs its children one after another.</summary>
public sealed class Behaviour_ActionSequence : Behaviour_Character
{
    /// <summary>
    /// A sequence has no exit time of its own; it holds on while a child is active.
    /// </summary>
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
            // Read before the child is left, while the index is still set. After child 1 the
            // search starts at 2, so earlier children do not run again in this pass.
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
        // None is not Running either, so the sequence also ends when no child from start onwards
        // can be entered.
        if (state != BehaviourStates.Running)
        {
            MemoryOf(memory).ActiveChildIndex = null;
            OnLeave(memory);
        }
        return state;
    }
}
