namespace Engine;

/// <summary>Casts and overlaps among colliders. Nothing is ever simulated.</summary>
public static class Physics
{
    private const float RayRadius = 1e-4f;

    /// <summary>For code that lets things fall.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>Writes what a moving sphere meets into the array, in no particular order, and returns how many that are.</summary>
    public static int SphereCast(Vector3 origin, float radius, Vector3 direction, float distance, CastHit[] results, int layerMask = -1, bool triggers = false) =>
        Cast(Solid.Round(origin, default, radius), direction, distance, results, layerMask, triggers);

    public static int CapsuleCast(Vector3 point1, Vector3 point2, float radius, Vector3 direction, float distance, CastHit[] results, int layerMask = -1, bool triggers = false) =>
        Cast(Between(point1, point2, radius), direction, distance, results, layerMask, triggers);

    /// <summary>Finds the nearest thing on a ray.</summary>
    public static bool Raycast(Vector3 origin, Vector3 direction, float distance, out CastHit nearest, int layerMask = -1, bool triggers = false)
    {
        Solid point = Solid.Round(origin, default, RayRadius);
        nearest = new CastHit(null!, distance, default, default);
        Box way = Prepare(point, direction, distance);
        for (int i = 0; i < ColliderList.Count; i++)
        {
            if (way.Meets(ColliderList.BoxAt(i)) && IsAsked(ColliderList.At(i), layerMask, triggers)
                && Contacts.Cast(point, direction, nearest.Distance, ColliderList.At(i).Shape, out float at, out Vector3 normal))
            {
                nearest = new CastHit(ColliderList.At(i), at, -normal, origin + (direction * at));
            }
        }
        return nearest.Collider is not null;
    }

    /// <summary>Writes everything on a ray into the array, in no particular order, and returns how many things that are.</summary>
    public static int Raycast(Vector3 origin, Vector3 direction, float distance, CastHit[] results, int layerMask = -1, bool triggers = false) =>
        Cast(Solid.Round(origin, default, RayRadius), direction, distance, results, layerMask, triggers);

    public static int Overlap(in Solid shape, Collider[] results, int layerMask = -1, bool triggers = false)
    {
        int count = 0;
        Box box = Prepare(shape, default, 0);
        for (int i = 0; i < ColliderList.Count && count < results.Length; i++)
        {
            if (box.Meets(ColliderList.BoxAt(i)) && IsAsked(ColliderList.At(i), layerMask, triggers) && Contacts.Gap(shape, ColliderList.At(i).Shape, out _) < 0)
            {
                results[count++] = ColliderList.At(i);
            }
        }
        return count;
    }

    /// <summary>How far and which way the first shape must move to leave the second one; false when they do not overlap.</summary>
    public static bool ComputePenetration(in Solid a, in Solid b, out Vector3 direction, out float distance)
    {
        float gap = Contacts.Gap(a, b, out Vector3 normal);
        (direction, distance) = (-normal, -gap);
        return gap < 0;
    }

    internal static void Reset()
    {
        ColliderList.Reset();
        ContactFinder.Reset();
    }

    private static int Cast(in Solid shape, Vector3 direction, float distance, CastHit[] results, int layerMask, bool triggers)
    {
        int count = 0;
        Box way = Prepare(shape, direction, distance);
        for (int i = 0; i < ColliderList.Count && count < results.Length; i++)
        {
            if (way.Meets(ColliderList.BoxAt(i)) && IsAsked(ColliderList.At(i), layerMask, triggers)
                && Contacts.Cast(shape, direction, distance, ColliderList.At(i).Shape, out float at, out Vector3 normal))
            {
                Solid there = shape with { Centre = shape.Centre + (direction * at) };
                results[count++] = new CastHit(ColliderList.At(i), at, -normal, Contacts.NearestPoint(there, ColliderList.At(i).Shape, normal));
            }
        }
        return count;
    }

    /// <summary>Brings the colliders up to date and gives the box in which a moving shape can meet anything.</summary>
    private static Box Prepare(in Solid shape, Vector3 direction, float distance)
    {
        ColliderList.Refresh();
        return Box.Around(shape).Swept(direction * Math.Min(distance, float.MaxValue));
    }

    private static Solid Between(Vector3 point1, Vector3 point2, float radius) => Solid.Round((point1 + point2) / 2, (point2 - point1) / 2, radius);

    private static bool IsAsked(Collider collider, int layerMask, bool triggers) =>
        (layerMask & (1 << collider.SceneObject.Layer)) != 0 && (triggers || !collider.IsTrigger);
}
