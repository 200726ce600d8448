namespace Engine;

/// <summary>The fingers on the screen. Each is seen beginning for one frame and ending for one frame, however short it was.</summary>
internal sealed class TouchStates
{
    private readonly List<Finger> m_fingers = [];
    private readonly List<Touch> m_touches = [];

    public IReadOnlyList<Touch> All => m_touches;

    /// <summary>A finger comes down and gets the lowest free number, so that one alone is always 0. The held mouse button is always the first touch.</summary>
    public void Begin(long device, Vector2 position, float pressure, TouchType type, bool first = false)
    {
        int id = 0;
        while (m_fingers.Exists(other => other.Id == id))
        {
            id++;
        }
        var finger = new Finger(device, id, type) { Position = position, Shown = position, Pressure = pressure };
        m_fingers.Insert(first ? 0 : m_fingers.Count, finger);
    }

    public void Move(long device, Vector2 position, float pressure)
    {
        if (Find(device) is { } finger)
        {
            (finger.Position, finger.Pressure) = (position, pressure);
        }
    }

    public void End(long device, Vector2 position, bool canceled)
    {
        if (Find(device) is { } finger)
        {
            (finger.Position, finger.End) = (position, canceled ? TouchPhase.Canceled : TouchPhase.Ended);
        }
    }

    public void CancelAll()
    {
        foreach (Finger finger in m_fingers)
        {
            finger.End ??= TouchPhase.Canceled;
        }
    }

    /// <summary>Makes this frame's touches of what the events told.</summary>
    public void EndFrame()
    {
        m_fingers.RemoveAll(finger => finger.Phase is TouchPhase.Ended or TouchPhase.Canceled);
        m_touches.Clear();
        foreach (Finger finger in m_fingers)
        {
            // a long frame may hold all of it: the finger begins where it came down, and is seen moving before it ends
            Vector2 place = finger.Phase is null ? finger.Shown : finger.Position, delta = place - finger.Shown;
            finger.Phase = finger.Phase switch
            {
                null => TouchPhase.Began,
                TouchPhase.Began when delta != default => TouchPhase.Moved,
                _ => finger.End ?? (delta == default ? TouchPhase.Stationary : TouchPhase.Moved),
            };
            finger.Shown = place;
            m_touches.Add(new Touch(finger.Id, place, delta, finger.Phase.Value, finger.Pressure, finger.Type));
        }
    }

    private Finger? Find(long device) => m_fingers.FindLast(finger => finger.Device == device && finger.End is null);

    private sealed class Finger(long device, int id, TouchType type)
    {
        public long Device { get; } = device;

        public int Id { get; } = id;

        public TouchType Type { get; } = type;

        public Vector2 Position { get; set; }

        /// <summary>Where it was in the last frame's touch.</summary>
        public Vector2 Shown { get; set; }

        public float Pressure { get; set; }

        /// <summary>The phase last shown, none yet for a new finger.</summary>
        public TouchPhase? Phase { get; set; }

        /// <summary>How it ended, once it did.</summary>
        public TouchPhase? End { get; set; }
    }
}
