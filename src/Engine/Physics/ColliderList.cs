namespace Engine;

/// <summary>All colliders that are switched on, side by side with the boxes around them, so that most can be passed over quickly.</summary>
internal static class ColliderList
{
    private static readonly List<Collider> s_colliders = [];
    private static Box[] s_boxes = new Box[64];

    public static int Count => s_colliders.Count;

    public static Collider At(int place) => s_colliders[place];

    public static ref readonly Box BoxAt(int place) => ref s_boxes[place];

    public static void Add(Collider collider)
    {
        collider.Place = s_colliders.Count;
        s_colliders.Add(collider);
        if (s_boxes.Length < s_colliders.Count)
        {
            Array.Resize(ref s_boxes, s_boxes.Length * 2);
        }
        List(collider);
    }

    public static void Remove(Collider collider)
    {
        int place = collider.Place;
        if (place < 0)
        {
            return;
        }
        (s_colliders[place], s_boxes[place]) = (s_colliders[^1], s_boxes[s_colliders.Count - 1]);
        s_colliders[place].Place = place;
        s_colliders.RemoveAt(s_colliders.Count - 1);
        collider.Place = -1;
        ContactFinder.Remove(collider);
    }

    /// <summary>Brings the boxes up to date with the objects' places.</summary>
    public static void Refresh()
    {
        for (int i = 0; i < s_colliders.Count; i++)
        {
            Collider collider = s_colliders[i];
            if (collider.ListedAt != collider.Version)
            {
                List(collider);
            }
        }
    }

    public static void Reset() => s_colliders.Clear();

    private static void List(Collider collider)
    {
        s_boxes[collider.Place] = Box.Around(collider.Shape);
        collider.ListedAt = collider.Version;
        ContactFinder.Add(collider);
    }
}
