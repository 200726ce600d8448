
namespace Corvane.Race.Ai;

/// <summary>What one runner of a tree remembers for one of its nodes, from the node's entry to its end.</summary>
public class Node_Memory
{
    /// <summary>Which child runs, or null.</summary>
    public int? ActiveChildIndex { get; set; }

    public bool IsActive { get; set; }

    /// <summary>The node may not be left before this time.</summary>
    public double ExitTime { get; set; }

    /// <summary>Makes the memory as good as new.</summary>
    public virtual void Forget() => (ActiveChildIndex, IsActive, ExitTime) = (null, false, 0);
}
