using System.Text;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>
/// A node of a behaviour tree. Its public fields are what tree files set; whatever changes while a racer runs the tree lives in that racer's
/// <see cref="AIMemory"/>, so that one tree serves many.
/// </summary>
public class Behaviour_Base
{
    /// <summary>The children, the most important first.</summary>
    public List<Behaviour_Base> BehaviourList = [];

    /// <summary>The way from the root, once the tree is loaded.</summary>
    public string? NodeName;

    /// <summary>Tells siblings of one class apart; children inherit it.</summary>
    public string? Branch;

    /// <summary>Under this number runners remember the node.</summary>
    public int ID;

    /// <summary>How long the node stays active at least.</summary>
    public FloatRange MinTime = new();

    /// <summary>The input that holds the node's weight in a weighted choice, or 0.</summary>
    public AIMemoryTypes Weighting;

    /// <summary>Names the node and those below it, and computes their numbers.</summary>
    public void Load()
    {
        NodeName += (Weighting == 0 ? "" : Weighting.GetString() + "/") + GetType().Name;
        foreach (Behaviour_Base child in BehaviourList)
        {
            LoadChild(child, "/");
        }
        ID = QXCRC32.GenerateInt($"{Branch}/{NodeName}");
        OnLoad();
    }

    /// <summary>Gives a runner the memories that it will need for the node and those below it.</summary>
    public void Prepare(AIMemory memory)
    {
        MemoryOf(memory);
        memory.ClearNodeID(ID);
        foreach (Behaviour_Base child in BehaviourList)
        {
            child.Prepare(memory);
        }
    }

    /// <summary>Runs the node for one decision, and enters it first if it is not active.</summary>
    public BehaviourStates Update(AIMemory memory, float timeDelta)
    {
        if (!IsActiveBranch(memory))
        {
            Enter(memory);
        }
        return OnUpdate(memory, timeDelta);
    }

    public void Enter(AIMemory memory)
    {
        memory.SetOutputField(AIMemoryTypes.CurrentBehaviour, this);
        MemoryOf(memory).ExitTime = Time.Now + MinTime.Draw();
        OnEnter(memory);
    }

    public void Leave(AIMemory memory) => OnLeave(memory);

    public virtual bool CanEnter(AIMemory memory) => Children(memory) is not { Count: > 0 } children || FirstEnterable(memory, children) >= 0;

    public virtual bool CanRemainActive(AIMemory memory) => Children(memory).Count == 0 || GetActiveChild(memory)?.CanRemainActive(memory) == true;

    public virtual bool CanLeave(AIMemory memory) => GetActiveChild(memory)?.CanLeave(memory) != false && IsPastExitTime(memory);

    /// <summary>The child that runs, or null.</summary>
    public Behaviour_Base? GetActiveChild(AIMemory memory)
    {
        List<Behaviour_Base> children = Children(memory);
        return children.Count > 0 && MemoryOf(memory).ActiveChildIndex is { } index && index < children.Count ? children[index] : null;
    }

    public bool IsActiveBranch(AIMemory memory) => MemoryOf(memory) is { IsActive: true } or { ActiveChildIndex: not null };

    public int BehaviourWeighting(AIMemory memory) => Weighting == 0 ? 1 : memory.GetInputField(Weighting, 1);

    /// <summary>Until when the runner stays in this node at least.</summary>
    public double ExitTime(AIMemory memory) => MemoryOf(memory).ExitTime;

    /// <summary>Adds a line to the runner's diary, if it keeps one.</summary>
    public void Log(AIMemory memory, string text)
    {
        if (memory.GetPersistentField(AIMemoryTypes.LoggingEnabled, false))
        {
            StringBuilder diary = memory.GetPersistentField<StringBuilder>(AIMemoryTypes.LoggingInfo) ?? new StringBuilder();
            diary.Append(RaceScene.Session.FixedServerTimeMilliseconds).Append(' ').Append(text).Append('\n');
            memory.SetPersistentField(AIMemoryTypes.LoggingInfo, diary);
        }
    }

    protected virtual void OnLoad() { }

    protected virtual void OnEnter(AIMemory memory) => MemoryOf(memory).IsActive = true;

    protected virtual BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (GetActiveChild(memory) is { } active && !active.CanLeave(memory))
        {
            return active.Update(memory, timeDelta);
        }
        List<Behaviour_Base> children = Children(memory);
        int next = FirstEnterable(memory, children);
        if (next < 0)
        {
            return BehaviourStates.Failure;
        }
        MemoryOf(memory).ActiveChildIndex = next;
        return children[next].Update(memory, timeDelta);
    }

    protected virtual void OnLeave(AIMemory memory)
    {
        GetActiveChild(memory)?.OnLeave(memory);
        memory.ClearNodeID(ID);
    }

    /// <summary>The children among which this runner has to choose.</summary>
    protected virtual List<Behaviour_Base> Children(AIMemory memory) => BehaviourList;

    protected virtual Node_Memory CreateMemory() => new();

    /// <summary>What the runner remembers for this node.</summary>
    protected Node_Memory MemoryOf(AIMemory memory)
    {
        if (memory.NodeIDExists(ID))
        {
            return memory.GetNodeID<Node_Memory>(ID);
        }
        var own = (Node_Memory?)memory.TakeClearedNodeID(ID);
        own?.Forget();
        own ??= CreateMemory();
        memory.SetNodeID(ID, own);
        return own;
    }

    protected bool IsPastExitTime(AIMemory memory) => Time.Now > MemoryOf(memory).ExitTime;

    protected static int FirstEnterable(AIMemory memory, List<Behaviour_Base> children, int from = 0)
    {
        for (int i = from; i < children.Count; i++)
        {
            if (children[i].CanEnter(memory))
            {
                return i;
            }
        }
        return -1;
    }

    /// <summary>Ends the running child and forgets which one it was.</summary>
    protected void LeaveActiveChild(AIMemory memory)
    {
        GetActiveChild(memory)?.OnLeave(memory);
        MemoryOf(memory).ActiveChildIndex = null;
    }

    protected void LoadChild(Behaviour_Base? child, string separator)
    {
        if (child is null)
        {
            return;
        }
        child.NodeName = NodeName + separator;
        child.Branch = string.IsNullOrEmpty(child.Branch) ? Branch : child.Branch;
        child.Load();
    }
}
