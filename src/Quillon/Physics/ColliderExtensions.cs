namespace Quillon;

/// <summary>Capsules and boxes in the world and in the frame of another object, and casts of whole colliders.</summary>
public static class ColliderExtensions
{
    /// <summary>The layers that a collider can meet.</summary>
    public static int GetLayerMask(this Collider collider) => Enumerable.Range(0, Layers.Count).Aggregate(0, (mask, layer) => Layers.Meet(collider.SceneObject.Layer, layer) ? mask | (1 << layer) : mask);

    /// <summary>Writes what a round collider would meet on its way into the array, and returns how many that are.</summary>
    public static int PhysicsCastFromCollider(this Collider? collider, Vector3 movementOffset, int layerMask, CastHit[] raycastHits, bool triggers = false)
    {
        if (collider == null || collider is BoxCollider)
        {
            return 0;
        }
        Solid shape = collider.Shape;
        Vector3 direction = Engine.Maths.Normalise(movementOffset);
        return Engine.Physics.CapsuleCast(
            shape.Centre + shape.Axis, shape.Centre - shape.Axis, shape.Radius, direction == Vector3.Zero ? Vector3.UnitZ : direction, movementOffset.Length(), raycastHits, layerMask, triggers);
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
}
