using Corvane.Race.Track;

namespace Corvane.Race.Ai;

/// <summary>What one runner of a tree remembers for one of its nodes, from the node's entry to its end.</summary>
public class Node_Memory
{
    /// <summary>Which child runs, or null.</summary>
    public int? ActiveChildIndex { get; set; }

    public bool IsActive { get; set; }

    /// <summary>The node may not be left before this time.</summary>
    public double ExitTime { get; set; }
}

public sealed class WeightedSelector_Memory : Node_Memory
{
    /// <summary>The children that may be chosen.</summary>
    public List<int> ValidChildNodes { get; } = [];

    public int TotalWeighting { get; set; }
}

public sealed class Logic_Memory : Node_Memory
{
    /// <summary>The side that the conditions chose for this runner; the list holds one node.</summary>
    public List<Behaviour_Base>? Branch { get; set; }
}

public sealed class RandomDriving_Memory : Node_Memory
{
    /// <summary>Seconds until the next choice.</summary>
    public float UpdateTime { get; set; }
}

public class TrackHitObject_Memory : Node_Memory
{
    /// <summary>What the racer drives to.</summary>
    public TrackObjectLocation? TrackObjectLocation { get; set; }
}

public sealed class CharacterAlign_Memory : TrackHitObject_Memory
{
    public int TargetCharacterIndex { get; set; } = -1;
}

public sealed class AvoidObject_Memory : Node_Memory
{
    /// <summary>The way past what is avoided.</summary>
    public List<RuntimeTrackPiece> ClearPath { get; } = [];

    public bool CheckLeftSideFirst { get; set; }
}
