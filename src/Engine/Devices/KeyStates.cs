namespace Engine;

/// <summary>
/// Which keys are held, and which went down or up in this frame. A key changes at most once a frame: what comes sooner waits for the
/// next one, so that even the shortest press is seen going down and then up.
/// </summary>
internal sealed class KeyStates(int count)
{
    private readonly bool[] m_held = new bool[count];
    private readonly long[] m_changedAt = new long[count];
    private readonly bool[] m_isTyped = new bool[count];
    private List<Change> m_waiting = [];
    private List<Change> m_due = [];
    private readonly List<int> m_pressed = [];
    private long m_frame = 1;

    /// <summary>The keys that went down in this frame, in their order.</summary>
    public IReadOnlyList<int> Pressed => m_pressed;

    /// <summary>Whether the key was last pressed to write in a text field, and is nobody else's business until it goes down again.</summary>
    public bool IsTyped(int key) => (uint)key < m_isTyped.Length && m_isTyped[key];

    public bool IsHeld(int key) => (uint)key < m_held.Length && m_held[key];

    public bool WentDown(int key) => IsHeld(key) && m_changedAt[key] == m_frame;

    public bool WentUp(int key) => (uint)key < m_held.Length && !m_held[key] && m_changedAt[key] == m_frame;

    public void BeginFrame()
    {
        m_frame++;
        m_pressed.Clear();
        (m_due, m_waiting) = (m_waiting, m_due);
        foreach (Change change in m_due)
        {
            Set(change);
        }
        m_due.Clear();
    }

    /// <summary>A key that goes down belongs to the text field that is being written in now, also if it is seen later.</summary>
    public void Set(int key, bool down) => Set(new Change(key, down, TextInput.Active is not null && key < (int)KeyCode.MouseLeft));

    /// <summary>Lets go of some keys, as when their device is gone or looks elsewhere.</summary>
    public void Release(int first, int number)
    {
        m_waiting.RemoveAll(change => change.Key >= first && change.Key < first + number);
        for (int key = first; key < first + number; key++)
        {
            if (m_held[key])
            {
                Set(key, false);
            }
        }
    }

    private void Set(Change change)
    {
        (int key, bool down, bool isTyped) = change;
        if ((uint)key >= m_held.Length)
        {
            return;
        }
        if (m_changedAt[key] == m_frame)
        {
            m_waiting.Add(change);
        }
        else if (m_held[key] != down)
        {
            (m_held[key], m_changedAt[key]) = (down, m_frame);
            if (down)
            {
                m_isTyped[key] = isTyped;
                m_pressed.Add(key);
            }
        }
    }

    private readonly record struct Change(int Key, bool Down, bool IsTyped);
}
