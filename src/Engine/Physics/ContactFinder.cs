namespace Engine;

/// <summary>Tells objects when their colliders begin to overlap. Only what has moved since the last step is looked at.</summary>
internal static class ContactFinder
{
    private static readonly HashSet<Collider> s_moved = [];
    private static readonly List<Pair> s_entered = [];
    private static HashSet<Pair> s_touching = new(256);
    private static HashSet<Pair> s_touched = new(256);

    /// <summary>Notes a collider that is new or has moved.</summary>
    public static void Add(Collider collider) => s_moved.Add(collider);

    /// <summary>Forgets a collider's contacts, so that switching it on again reports them anew.</summary>
    public static void Remove(Collider collider)
    {
        s_moved.Remove(collider);
        foreach (Pair pair in s_touching)
        {
            if (ReferenceEquals(pair.First, collider) || ReferenceEquals(pair.Second, collider))
            {
                s_touching.Remove(pair);
            }
        }
    }

    public static void Reset()
    {
        s_moved.Clear();
        s_touching.Clear();
    }

    /// <summary>Reports each pair that has begun to overlap, to both objects.</summary>
    public static void Run()
    {
        ColliderList.Refresh();
        (s_touching, s_touched) = (s_touched, s_touching);
        s_touching.Clear();
        foreach (Pair pair in s_touched)
        {
            if (!s_moved.Contains(pair.First) && !s_moved.Contains(pair.Second))
            {
                s_touching.Add(pair);
            }
        }
        foreach (Collider mover in s_moved)
        {
            FindContacts(mover);
        }
        s_moved.Clear();
        foreach (Pair pair in s_entered)
        {
            World.ReportTrigger(pair.First, pair.Second);
            World.ReportTrigger(pair.Second, pair.First);
        }
        s_entered.Clear();
    }

    private static void FindContacts(Collider mover)
    {
        Box box = ColliderList.BoxAt(mover.Place);
        int layer = mover.SceneObject.Layer;
        for (int i = 0; i < ColliderList.Count; i++)
        {
            if (!box.Meets(ColliderList.BoxAt(i)) || i == mover.Place)
            {
                continue;
            }
            Collider other = ColliderList.At(i);
            if ((mover.IsTrigger || other.IsTrigger) && Layers.Meet(layer, other.SceneObject.Layer)
                && Contacts.Gap(mover.Shape, other.Shape, out _) < 0 && s_touching.Add(Pair.Of(mover, other)) && !s_touched.Contains(Pair.Of(mover, other)))
            {
                s_entered.Add(Pair.Of(mover, other));
            }
        }
    }

    /// <summary>Two colliders, whichever was named first.</summary>
    private readonly record struct Pair(Collider First, Collider Second)
    {
        public static Pair Of(Collider a, Collider b) => a.InstanceId < b.InstanceId ? new Pair(a, b) : new Pair(b, a);
    }
}
