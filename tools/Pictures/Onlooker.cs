using System.Numerics;
using Corvane.Race.Simulation;
using Engine;

namespace Pictures;

/// <summary>Looks at a racer, or a thing, from near by, whatever the race's own camera does.</summary>
[ExecutionOrder(5000)]
internal sealed class Onlooker : Component
{
    /// <summary>Degrees round the racer from behind it, metres from it, and the racer's place in the list.</summary>
    public Vector3 Place { get; set; }

    /// <summary>How steeply it looks down: metres of height for each metre away.</summary>
    public const float UsuallyAbove = 0.3f;

    public float Above { get; set; } = UsuallyAbove;

    /// <summary>Degrees from bottom to top, in place of what the race's camera sees.</summary>
    public float? FieldOfView { get; set; }

    /// <summary>What is looked at in place of a racer.</summary>
    public Transform? Thing { get; set; }

    protected override void LateUpdate()
    {
        Transform seen = Thing.OrNull() ?? RaceCharactersManager.Instance!.Characters[(int)Place.Z].Transform;
        Vector3 aim = seen.Position + new Vector3(0, 1.1f, 0);
        Vector3 way = Vector3.Transform(Vector3.Transform(new Vector3(0, Above, -1), Maths.AngleAxis(Place.X, Vector3.UnitY)), seen.Rotation);
        Transform.SetPositionAndRotation(aim + (Vector3.Normalize(way) * Place.Y), Maths.LookRotation(-way, Vector3.UnitY));
        Camera camera = GetComponent<Camera>()!;
        camera.FieldOfView = FieldOfView ?? camera.FieldOfView;
    }
}
