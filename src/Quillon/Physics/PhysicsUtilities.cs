namespace Quillon;

/// <summary>Casts that need no array of the caller. There is one world, so none has to be named.</summary>
public static class PhysicsUtilities
{
    public const int MaxNumRaycastHits = 16;

    /// <summary>Everything but what rays shall pass by.</summary>
    private const int PickedLayers = ~(1 << 2);

    private static readonly CastHit[] m_raycastHits = new CastHit[MaxNumRaycastHits];

    /// <summary>Of the things that are seen at a point of the screen, and have a tag if one is given, the one nearest to the camera.</summary>
    public static SceneObject? ProjectScreenPointToSceneObject(Camera camera, Vector2 screenPosition, string? tag = null)
    {
        Ray ray = camera.ScreenPointToRay(screenPosition);
        int count = Physics.Raycast(ray.Origin, ray.Direction, float.PositiveInfinity, m_raycastHits, PickedLayers);
        SceneObject? picked = null;
        float nearest = float.PositiveInfinity;
        foreach (CastHit hit in m_raycastHits.AsSpan(0, count))
        {
            float distance = Vector3.DistanceSquared(hit.Collider.Transform.Position, camera.Transform.Position);
            if (distance < nearest && (tag is null || hit.Collider.SceneObject.Tag == tag))
            {
                (picked, nearest) = (hit.Collider.SceneObject, distance);
            }
        }
        return picked;
    }

    /// <summary>What an upright capsule meets on its way to a position, which it begins one offset before. Its round ends reach beyond its height.</summary>
    public static int CapsuleCastNonAlloc(CapsuleCollider collider, Vector3 position, Vector3 offset, int layerMask, CastHit[] results)
    {
        Vector3 scale = Vector3.Abs(collider.Transform.LossyScale), half = collider.Transform.Up * (collider.Height * scale.Y / 2);
        return Physics.CapsuleCast(
            position + half - offset, position - half - offset, collider.Radius * Math.Max(scale.X, scale.Z), Engine.Maths.Normalise(offset), Math.Max(offset.Length(), float.Epsilon), results, layerMask);
    }

    /// <summary>What a ray hits, the nearest first. The array is good until the next cast of this class.</summary>
    public static int RaycastSort(Vector3 origin, Vector3 direction, out CastHit[] raycastHits, float maxDistance, int layerMask, bool triggers = false)
    {
        int count = Physics.Raycast(origin, direction, maxDistance, m_raycastHits, layerMask, triggers);
        Array.Sort(m_raycastHits, 0, count, RaycastHitComparer.Instance);
        raycastHits = m_raycastHits;
        return count;
    }

    public sealed class RaycastHitComparer : IComparer<CastHit>
    {
        public static readonly RaycastHitComparer Instance = new();

        public int Compare(CastHit x, CastHit y) => x.Distance.CompareTo(y.Distance);
    }
}
