
/*
 * Holds the candidates of a weighted draw and the sum of their weights. Forget empties the list
 * but keeps the object, so it can be filled again.
 */
namespace Corvane.Race.Ai;

public sealed class WeightedSelector_Memory : Node_Memory
{
    /// <summary>The children that may be chosen.</summary>
    public List<int> ValidChildNodes { get; } = new(8);

    /// <summary>
    /// The sum belongs to the entries of ValidChildNodes; change both together.
    /// </summary>
    public int TotalWeighting { get; set; }

    public override void Forget()
    {
        base.Forget();
        ValidChildNodes.Clear();
        TotalWeighting = 0;
    }
}
