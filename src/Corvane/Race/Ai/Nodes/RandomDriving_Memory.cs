
/*
 * Adds a timer to a node's memory; Forget sets it to 0 together with the base fields.
 */
namespace Corvane.Race.Ai;

public sealed class RandomDriving_Memory : Node_Memory
{
    /// <summary>Seconds until the next choice.</summary>
    public float UpdateTime { get; set; }

    public override void Forget()
    {
        base.Forget();
        UpdateTime = 0;
    }
}
