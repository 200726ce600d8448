namespace Corvane.Race.Track;

/// <summary>A place that the curve of the object above it runs through. It may be moved while the curve is in use.</summary>
public sealed class Knot : Component
{
    /// <summary>What bends a Bezier curve that comes here, and one that leaves, as seen from the knot.</summary>
    public Vector3 ControlPointPrev { get; set; } = -Vector3.UnitZ;

    public Vector3 ControlPointNext { get; set; } = Vector3.UnitZ;

    /// <summary>What lies under the segment that begins here.</summary>
    public KnotTrackType Type { get; set; }

    public Spline? Spline => Transform.Parent.OrNull()?.SceneObject.GetComponent<Spline>();

    public Vector3 ControlPointNextWorld
    {
        get => Transform.TransformPoint(ControlPointNext);
        set => ControlPointNext = Transform.InverseTransformPoint(value);
    }

    public Vector3 ControlPointPrevWorld
    {
        get => Transform.TransformPoint(ControlPointPrev);
        set => ControlPointPrev = Transform.InverseTransformPoint(value);
    }

    /// <summary>All that the curve depends on.</summary>
    internal (Matrix4x4 Place, Vector3 Prev, Vector3 Next, KnotTrackType Type) Pose => (Transform.LocalToWorld, ControlPointPrev, ControlPointNext, Type);
}
