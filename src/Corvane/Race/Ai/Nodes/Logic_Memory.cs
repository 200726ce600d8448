
namespace Corvane.Race.Ai;

public sealed class Logic_Memory : Node_Memory
{
    /// <summary>The side that the conditions chose for this runner; the list holds one node.</summary>
    public List<Behaviour_Base>? Branch { get; set; }

    public override void Forget()
    {
        base.Forget();
        Branch = null;
    }
}
