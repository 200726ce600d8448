using Corvane.Race.Track;

namespace Corvane.Race.Ai;

public sealed class AvoidObject_Memory : Node_Memory
{
    /// <summary>The way past what is avoided.</summary>
    public List<RuntimeTrackPiece> ClearPath { get; } = new(32);

    /// <summary>How far along its first piece the way begins.</summary>
    public float PathStartSplineDistance { get; set; }

    public bool CheckLeftSideFirst { get; set; }

    public override void Forget()
    {
        base.Forget();
        ClearPath.Clear();
        (PathStartSplineDistance, CheckLeftSideFirst) = (0, false);
    }
}
