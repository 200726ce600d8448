namespace Quillon;

/// <summary>Capsules and boxes in the world and in the frame of another object, and casts of whole colliders.</summary>
public static partial class ColliderExtensions
{
    private static readonly Colour s_debugColour = new(1, 0, 1);

    /// <summary>The layers that a collider can meet.</summary>
    public static int GetLayerMask(this Collider collider)
    {
        int mask = 0;
        for (int layer = 0; layer < Layers.Count; layer++)
        {
            if (Layers.Meet(collider.SceneObject.Layer, layer))
            {
                mask.AddLayer(layer);
            }
        }
        return mask;
    }

    /// <summary>Writes what a sphere or a capsule would meet on its way into the array, and returns how many things that are; for other colliders none.</summary>
    public static int PhysicsCastFromCollider(this Collider? collider, Vector3 movementOffset, int layerMask, CastHit[] raycastHits, bool triggers = false) => collider switch
    {
        SphereCollider sphere => sphere.PhysicsCastFromCollider(movementOffset, layerMask, raycastHits, triggers),
        CapsuleCollider capsule => capsule.PhysicsCastFromCollider(movementOffset, layerMask, raycastHits, debugDrawRays: false, triggers),
        _ => 0,
    };

    /// <summary>The same for a sphere, as large as its radius says: the scale of its object does not count.</summary>
    public static int PhysicsCastFromCollider(this SphereCollider? collider, Vector3 movementOffset, int layerMask, CastHit[] raycastHits, bool triggers = false)
    {
        if (collider == null)
        {
            return 0;
        }
        (Vector3 direction, float distance) = GetSweep(movementOffset);
        return Engine.Physics.SphereCast(collider.Shape.Centre, collider.Radius, direction, distance, raycastHits, layerMask, triggers);
    }

    /// <summary>The same for a capsule, which can show for a frame where its ends would go.</summary>
    public static int PhysicsCastFromCollider(this CapsuleCollider? collider, Vector3 movementOffset, int layerMask, CastHit[] raycastHits, bool debugDrawRays = false, bool triggers = false)
    {
        if (collider == null)
        {
            return 0;
        }
        collider.ToWorldSpace(out Vector3 top, out Vector3 bottom, out float radius);
        (Vector3 direction, float distance) = GetSweep(movementOffset);
        int count = Engine.Physics.CapsuleCast(top, bottom, radius, direction, distance, raycastHits, layerMask, triggers);
        if (debugDrawRays)
        {
            DrawRay(top, movementOffset);
            DrawRay(bottom, movementOffset);
        }
        return count;
    }

    /// <summary>The centres of a capsule's round ends.</summary>
    public static void ToWorldSpace(this CapsuleCollider collider, out Vector3 topSphereCentre, out Vector3 bottomSphereCentre, out float radius)
    {
        Solid shape = collider.Shape;
        (topSphereCentre, bottomSphereCentre, radius) = (shape.Centre + shape.Axis, shape.Centre - shape.Axis, shape.Radius);
    }

    /// <summary>Whether a point of the world lies in a box, its faces included.</summary>
    public static bool Contains(this BoxCollider box, Vector3 point)
    {
        Vector3 away = Vector3.Abs(box.Transform.InverseTransformPoint(point) - box.Centre), half = box.Size / 2;
        return away.X <= half.X && away.Y <= half.Y && away.Z <= half.Z;
    }

    /// <summary>Moves the first of two overlapping colliders out of the second one.</summary>
    public static void SeparateFromCollider(this Collider colliderA, Collider colliderB)
    {
        if (Engine.Physics.ComputePenetration(colliderA.Shape, colliderB.Shape, out Vector3 direction, out float distance))
        {
            colliderA.Transform.Position += direction * distance;
        }
    }

    /// <summary>Where a capsule begins and ends along a direction of length 1, seen from an origin.</summary>
    public static (float Min, float Max) ColliderBoundsAlongDirection(Vector3 origin, Vector3 direction, CapsuleCollider target)
    {
        target.ToWorldSpace(out Vector3 top, out Vector3 bottom, out float radius);
        float a = Vector3.Dot(direction, top - origin), b = Vector3.Dot(direction, bottom - origin);
        return (Math.Min(a, b) - radius, Math.Max(a, b) + radius);
    }

    /// <summary>The centre and half the size of the box around a capsule, in the frame of another object.</summary>
    public static (Vector3 Centre, Vector3 Extents) LocalSpaceColliderBounds(Transform origin, CapsuleCollider target)
    {
        (float Min, float Max) x = ColliderBoundsAlongDirection(origin.Position, origin.Right, target);
        (float Min, float Max) y = ColliderBoundsAlongDirection(origin.Position, origin.Up, target);
        (float Min, float Max) z = ColliderBoundsAlongDirection(origin.Position, origin.Forward, target);
        Vector3 min = new(x.Min, y.Min, z.Min), max = new(x.Max, y.Max, z.Max);
        return ((min + max) / 2, (max - min) / 2);
    }

    /// <summary>Makes a capsule as large as a box.</summary>
    public static void FitToLocalSpaceBounds(this CapsuleCollider collider, Vector3 centre, Vector3 extents)
    {
        int along = collider.Direction;
        (collider.Centre, collider.Height, collider.Radius) = (centre, extents[along] * 2, Math.Max(extents[(along + 1) % 3], extents[(along + 2) % 3]));
    }

    /// <summary>The way of a collider that moves; one that stands still looks a tiny bit ahead.</summary>
    private static (Vector3 Direction, float Distance) GetSweep(Vector3 movementOffset)
    {
        Vector3 direction = Engine.Maths.Normalise(movementOffset);
        return (direction == Vector3.Zero ? Vector3.UnitZ : direction, Math.Max(movementOffset.Length(), float.Epsilon));
    }

    private static void DrawRay(Vector3 from, Vector3 way)
    {
        var ray = new SceneObject("ray");
        LineRenderer line = ray.AddComponent<LineRenderer>();
        (line.Colour, line.Width) = (s_debugColour, 0.02f);
        line.SetPoints([from, from + way]);
        EngineObject.Destroy(ray);
    }
}
