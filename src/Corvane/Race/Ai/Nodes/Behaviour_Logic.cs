/*
 * Lets a group of conditions pick one of two nodes for a runner, then drives that node. CheckLogic
 * turns the conditions into a side, Choose stores that side in the runner's Logic_Memory, and
 * Children hands it out as a list of one, so index 0 is the running node. Entry chooses first, and
 * OnUpdate chooses again once the running node may be left or stops running.
 */
namespace Corvane.Race.Ai;

/// <summary>Runs one of two nodes, as its conditions decide.</summary>
public sealed class Behaviour_Logic : Behaviour_Base
{
    private static readonly List<Behaviour_Base> s_none = [];

    public List<Behaviour_Base> Conditions = [];
    public Behaviour_Base? OnTrue;
    public Behaviour_Base? OnFalse;
    public LogicOperation LogicGate;

    private List<Behaviour_Base> m_onTrue = [];
    private List<Behaviour_Base> m_onFalse = [];

    /// <summary>
    /// The picked node must be enterable too. Nothing is stored here, so asking does not disturb a
    /// running branch.
    /// </summary>
    public override bool CanEnter(AIMemory memory) => CheckLogic(memory) is { } branch && branch[0].CanEnter(memory);

    public override bool CanLeave(AIMemory memory) => IsPastExitTime(memory) || Children(memory).Count == 0;

    protected override void OnLoad()
    {
        foreach (Behaviour_Base condition in Conditions)
        {
            LoadChild(condition, "/");
        }
        LoadChild(OnTrue, "/True/");
        LoadChild(OnFalse, "/False/");
        m_onTrue = OnTrue is null ? [] : [OnTrue];
        m_onFalse = OnFalse is null ? [] : [OnFalse];
    }

    protected override Node_Memory CreateMemory() => new Logic_Memory();

    protected override List<Behaviour_Base> Children(AIMemory memory) => ((Logic_Memory)MemoryOf(memory)).Branch ?? s_none;

    protected override void OnEnter(AIMemory memory)
    {
        // Stored before the base entry, so that Children already answers with the chosen side.
        Choose(memory);
        base.OnEnter(memory);
    }

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (CanLeave(memory))
        {
            OnLeave(memory);
            return BehaviourStates.Success;
        }
        if (GetActiveChild(memory) is { } active)
        {
            if (!active.CanLeave(memory) && active.Update(memory, timeDelta) == BehaviourStates.Running)
            {
                return BehaviourStates.Running;
            }
            // Left before Choose, which may swap the list that the active index points into.
            LeaveActiveChild(memory);
            if (!Choose(memory) || CanLeave(memory))
            {
                OnLeave(memory);
                return BehaviourStates.Failure;
            }
        }
        // The branch holds a node here: CanLeave has just returned false, and an empty branch
        // would make it true.
        Node_Memory own = MemoryOf(memory);
        own.ActiveChildIndex = 0;
        Behaviour_Base child = Children(memory)[0];
        BehaviourStates state = child.Update(memory, timeDelta);
        own.ExitTime = Math.Max(own.ExitTime, child.ExitTime(memory));
        return state;
    }

    private bool Choose(AIMemory memory)
    {
        List<Behaviour_Base>? branch = CheckLogic(memory);
        var own = (Logic_Memory)MemoryOf(memory);
        // With nothing on the new side the old branch stays, and the false result tells OnUpdate
        // to stop.
        own.Branch = branch ?? own.Branch;
        return branch is not null;
    }

    /// <summary>The side that the conditions choose, or null when there is nothing on it.</summary>
    private List<Behaviour_Base>? CheckLogic(AIMemory memory)
    {
        // And starts true and falls at the first condition that fails; Or starts false and rises
        // at the first that holds. Without conditions both give the false side.
        bool isTrue = LogicGate == LogicOperation.And && Conditions.Count > 0;
        foreach (Behaviour_Base condition in Conditions)
        {
            if (condition.CanEnter(memory) != isTrue)
            {
                isTrue = !isTrue;
                break;
            }
        }
        List<Behaviour_Base> branch = isTrue ? m_onTrue : m_onFalse;
        return branch.Count > 0 ? branch : null;
    }
}
