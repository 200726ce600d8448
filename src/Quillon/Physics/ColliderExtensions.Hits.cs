namespace Quillon;

public static partial class ColliderExtensions
{
    /// <summary>Casts a ray and gives the middle of everything that it hits; false when that is nothing. A list admits only its objects.</summary>
    public static bool ProjectRaycastLocation(
        Vector3 position, Vector3 offset, int layerMask, CastHit[] raycastHits, ref Vector3 collisionPosition, ref Vector3 collisionNormal, List<SceneObject>? includeList = null) =>
        CollateHits(Cast(position, offset, layerMask, raycastHits), raycastHits, ref collisionPosition, ref collisionNormal, includeList);

    /// <summary>The same, but gives the nearest hit.</summary>
    public static bool ProjectRaycastToLocationClosest(
        Vector3 position, Vector3 offset, int layerMask, CastHit[] raycastHits, ref Vector3 collisionPosition, ref Vector3 collisionNormal, List<SceneObject>? includeList = null) =>
        ClosestHit(position, Cast(position, offset, layerMask, raycastHits), raycastHits, ref collisionPosition, ref collisionNormal, includeList);

    /// <summary>The middle of some hits, and the mean of their normals, which is shorter than 1 when they differ. Hits that do not count give zeros.</summary>
    public static bool CollateHits(int numberOfHits, CastHit[] raycastHits, ref Vector3 collisionPosition, ref Vector3 collisionNormal, List<SceneObject>? includeList)
    {
        if (numberOfHits == 0)
        {
            return false;
        }
        (collisionPosition, collisionNormal) = (Vector3.Zero, Vector3.Zero);
        int count = 0;
        foreach (CastHit hit in raycastHits.AsSpan(0, numberOfHits))
        {
            if (Counts(hit, includeList))
            {
                (collisionPosition, collisionNormal) = (collisionPosition + hit.Point, collisionNormal + hit.Normal);
                count++;
            }
        }
        if (count > 0)
        {
            (collisionPosition, collisionNormal) = (collisionPosition / count, collisionNormal / count);
        }
        return count > 0;
    }

    /// <summary>The hit that is nearest to a position; of two equally near ones the later.</summary>
    public static bool ClosestHit(Vector3 position, int numberOfHits, CastHit[] raycastHits, ref Vector3 collisionPosition, ref Vector3 collisionNormal, List<SceneObject>? includeList)
    {
        float nearest = float.MaxValue;
        foreach (CastHit hit in raycastHits.AsSpan(0, numberOfHits))
        {
            float distance = Vector3.DistanceSquared(position, hit.Point);
            if (distance <= nearest && Counts(hit, includeList))
            {
                (collisionPosition, collisionNormal, nearest) = (hit.Point, hit.Normal.ClampToZero(), distance);
            }
        }
        return nearest < float.MaxValue;
    }

    private static int Cast(Vector3 position, Vector3 offset, int layerMask, CastHit[] raycastHits) =>
        Engine.Physics.Raycast(position, Engine.Maths.Normalise(offset), offset.Length(), raycastHits, layerMask);

    private static bool Counts(in CastHit hit, List<SceneObject>? includeList) => includeList?.Contains(hit.Collider.SceneObject) != false;
}
