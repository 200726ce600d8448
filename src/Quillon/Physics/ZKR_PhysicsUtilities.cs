/*
 * Reduces each capsule to a core segment and a radius, then compares the distance between two near
 * points of the cores with the sum of the radii. IsColliding turns away null colliders before
 * CapsuleToCapsuleCollision, which gets the cores from GetCapsuleCoordinates and the points from
 * ClosestPointOnLineSegment. Poses come from the transforms passed in, and sizes are used without
 * any scale.
 */
namespace Quillon;

/// <summary>Capsules against each other, without the physics world.</summary>
public static class ZKR_PhysicsUtilities
{
    /// <summary>The ends of a capsule's core, in the world.</summary>
    public static void GetCapsuleCoordinates(in LightweightTransform transform, CapsuleCollider collider, out Vector3 pt1, out Vector3 pt2, out float radius)
    {
        Vector3 axis = collider.Direction switch { 0 => transform.Right, 1 => transform.Up, _ => transform.Forwards };
        // Height includes the round ends: 2 with radius 0.5 gives a half of 0.5, and a height
        // below the diameter gives 0, a sphere.
        Vector3 centre = transform.Location + Vector3.Transform(collider.Centre, transform.Orientation), half = axis * Math.Max((collider.Height / 2) - collider.Radius, 0);
        (pt1, pt2, radius) = (centre - half, centre + half, collider.Radius);
    }

    public static Vector3 ClosestPointOnLineSegment(Vector3 a, Vector3 b, Vector3 point)
    {
        float length = (b - a).LengthSquared();
        // Equal ends would divide by zero, so a is returned; the clamp keeps other results between
        // the ends.
        return length == 0 ? a : a + ((b - a) * Engine.Maths.Clamp01(Vector3.Dot(point - a, b - a) / length));
    }

    /// <summary>The same as <see cref="CapsuleToCapsuleCollision"/>; a missing collider touches nothing.</summary>
    public static bool IsColliding(in LightweightTransform aTransform, CapsuleCollider? aCollider, in LightweightTransform bTransform, CapsuleCollider? bCollider, out Vector3 contactPoint, out Vector3 penetration)
    {
        (contactPoint, penetration) = (default, default);
        return aCollider != null && bCollider != null && CapsuleToCapsuleCollision(aTransform, aCollider, bTransform, bCollider, out contactPoint, out penetration);
    }

    /// <summary>Whether two capsules overlap, where, and how far the first one has to move out.</summary>
    public static bool CapsuleToCapsuleCollision(in LightweightTransform aTransform, CapsuleCollider aCollider, in LightweightTransform bTransform, CapsuleCollider bCollider, out Vector3 collisionPoint, out Vector3 penetration)
    {
        (collisionPoint, penetration) = (default, default);
        GetCapsuleCoordinates(aTransform, aCollider, out Vector3 a1, out Vector3 a2, out float aRadius);
        GetCapsuleCoordinates(bTransform, bCollider, out Vector3 b1, out Vector3 b2, out float bRadius);
        Vector3 p1 = ClosestPointOnLineSegment(b1, b2, a1), p2 = ClosestPointOnLineSegment(b1, b2, a2);
        // Starts from the end of A that is nearer to B's core, a2 on a tie, and projects its point
        // on B back onto A.
        Vector3 onB = Vector3.DistanceSquared(a1, p1) < Vector3.DistanceSquared(a2, p2) ? p1 : p2, onA = ClosestPointOnLineSegment(a1, a2, onB);
        float length = Vector3.Distance(onA, onB), depth = aRadius + bRadius - length;
        // Mere touching is no overlap: radii of 0.5 at distance 1 give depth 0.
        if (depth <= 0)
        {
            return false;
        }
        // Points that nearly coincide give no direction, so A moves up.
        Vector3 away = length > 1e-5f ? (onA - onB) / length : Vector3.UnitY;
        (collisionPoint, penetration) = (onA - (away * aRadius), away * depth);
        return true;
    }
}
