using System.Numerics;
using Corvane.Race.Simulation;
using Engine;

/// <summary>Looks at a racer from near by, whatever the race's own camera does.</summary>
[ExecutionOrder(5000)]
internal sealed class Onlooker : Component
{
    /// <summary>Degrees round the racer from behind it, metres from it, and the racer's place in the list.</summary>
    public Vector3 Place { get; set; }

    protected override void LateUpdate()
    {
        Character racer = RaceCharactersManager.Instance!.Characters[(int)Place.Z];
        Vector3 aim = racer.Transform.Position + new Vector3(0, 1.1f, 0);
        Vector3 way = Vector3.Transform(Vector3.Transform(new Vector3(0, 0.3f, -1), Maths.AngleAxis(Place.X, Vector3.UnitY)), racer.Transform.Rotation);
        Transform.SetPositionAndRotation(aim + (Vector3.Normalize(way) * Place.Y), Maths.LookRotation(-way, Vector3.UnitY));
    }
}
