namespace Engine;

/// <summary>What a cast met.</summary>
public readonly record struct CastHit(Collider Collider, float Distance, Vector3 Normal);

/// <summary>Casts, overlaps and contacts between colliders. Nothing is ever simulated.</summary>
public static class Physics
{
    private static readonly List<Entry> s_entries = [];
    private static HashSet<(Collider, Collider)> s_touching = [];
    private static HashSet<(Collider, Collider)> s_touched = [];

    /// <summary>For code that lets things fall.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>Writes what a moving sphere meets into the array, in no particular order, and returns how many that are.</summary>
    public static int SphereCast(Vector3 origin, float radius, Vector3 direction, float distance, CastHit[] results, int layerMask = -1, bool triggers = false) =>
        Cast(Solid.Round(origin, default, radius), direction, distance, results, layerMask, triggers);

    public static int CapsuleCast(Vector3 point1, Vector3 point2, float radius, Vector3 direction, float distance, CastHit[] results, int layerMask = -1, bool triggers = false) =>
        Cast(Solid.Round((point1 + point2) / 2, (point2 - point1) / 2, radius), direction, distance, results, layerMask, triggers);

    /// <summary>Finds the nearest thing on a ray.</summary>
    public static bool Raycast(Vector3 origin, Vector3 direction, float distance, out CastHit nearest, int layerMask = -1, bool triggers = false)
    {
        nearest = default;
        Solid point = Solid.Round(origin, default, 1e-4f);
        foreach (Entry entry in s_entries)
        {
            if (IsAsked(entry.Collider, layerMask, triggers)
                && Contacts.Cast(point, direction, nearest.Collider is null ? distance : nearest.Distance, entry.Collider.Shape, out float at, out Vector3 normal))
            {
                nearest = new CastHit(entry.Collider, at, -normal);
            }
        }
        return nearest.Collider is not null;
    }

    /// <summary>Writes the colliders that overlap a capsule into the array and returns how many that are.</summary>
    public static int OverlapCapsule(Vector3 point1, Vector3 point2, float radius, Collider[] results, int layerMask = -1, bool triggers = false) =>
        Overlap(Solid.Round((point1 + point2) / 2, (point2 - point1) / 2, radius), results, layerMask, triggers);

    public static int Overlap(in Solid shape, Collider[] results, int layerMask = -1, bool triggers = false)
    {
        int count = 0;
        foreach (Entry entry in s_entries)
        {
            if (count < results.Length && IsAsked(entry.Collider, layerMask, triggers) && Contacts.Gap(shape, entry.Collider.Shape, out _) < 0)
            {
                results[count++] = entry.Collider;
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

    internal static void Add(Collider collider) => s_entries.Add(new Entry(collider));

    internal static void Remove(Collider collider)
    {
        s_entries.RemoveAll(entry => ReferenceEquals(entry.Collider, collider));
        s_touching.RemoveWhere(pair => ReferenceEquals(pair.Item1, collider) || ReferenceEquals(pair.Item2, collider));
    }

    internal static void Reset()
    {
        s_entries.Clear();
        s_touching.Clear();
    }

    /// <summary>Reports each pair of colliders that has begun to overlap, to both objects.</summary>
    internal static void ReportContacts()
    {
        foreach (Entry entry in s_entries)
        {
            entry.Update();
        }
        s_touched.Clear();
        for (int i = 0; i < s_entries.Count; i++)
        {
            for (int j = i + 1; j < s_entries.Count; j++)
            {
                Entry a = s_entries[i], b = s_entries[j];
                if ((a.HasMoved || b.HasMoved || s_touching.Contains((a.Collider, b.Collider))) && a.Reaches(b)
                    && (a.Collider.IsTrigger || b.Collider.IsTrigger) && Layers.Meet(a.Collider.SceneObject.Layer, b.Collider.SceneObject.Layer)
                    && Contacts.Gap(a.Shape, b.Shape, out _) < 0)
                {
                    s_touched.Add((a.Collider, b.Collider));
                }
            }
        }
        (s_touching, s_touched) = (s_touched, s_touching);
        foreach ((Collider a, Collider b) in s_touching)
        {
            if (!s_touched.Contains((a, b)))
            {
                World.ReportTrigger(a, b);
                World.ReportTrigger(b, a);
            }
        }
    }

    private static int Cast(in Solid shape, Vector3 direction, float distance, CastHit[] results, int layerMask, bool triggers)
    {
        int count = 0;
        Vector3 middle = shape.Centre + (direction * distance / 2);
        float reach = shape.Radius + shape.Axis.Length() + (distance / 2);
        foreach (Entry entry in s_entries)
        {
            if (count == results.Length || !IsAsked(entry.Collider, layerMask, triggers))
            {
                continue;
            }
            Solid other = entry.Collider.Shape;
            float far = reach + Entry.ReachOf(other);
            if (Vector3.DistanceSquared(middle, other.Centre) <= far * far && Contacts.Cast(shape, direction, distance, other, out float at, out Vector3 normal))
            {
                results[count++] = new CastHit(entry.Collider, at, -normal);
            }
        }
        return count;
    }

    private static bool IsAsked(Collider collider, int layerMask, bool triggers) =>
        (layerMask & (1 << collider.SceneObject.Layer)) != 0 && (triggers || !collider.IsTrigger);

    /// <summary>A collider with its shape at the last step.</summary>
    private sealed class Entry(Collider collider)
    {
        private float m_reach;

        public Collider Collider { get; } = collider;

        public Solid Shape { get; private set; }

        public bool HasMoved { get; private set; }

        public static float ReachOf(in Solid shape) => shape.IsBox ? shape.Half.Length() : shape.Radius + shape.Axis.Length();

        public void Update()
        {
            Solid now = Collider.Shape;
            HasMoved = now != Shape;
            (Shape, m_reach) = (now, ReachOf(now));
        }

        public bool Reaches(Entry other)
        {
            Vector3 way = Vector3.Abs(Shape.Centre - other.Shape.Centre);
            float reach = m_reach + other.m_reach;
            return way.X < reach && way.Z < reach && way.Y < reach;
        }
    }
}
