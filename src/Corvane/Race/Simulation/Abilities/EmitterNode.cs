namespace Corvane.Race.Simulation;

/// <summary>A named place on a racer. What is attached to it follows it, without becoming a part of the racer.</summary>
public sealed class EmitterNode
{
    private readonly CharacterEmitters.Location m_location = CharacterEmitters.Location.Character;
    private Transform m_parent = null!;
    private Vector3 m_offset;
    private readonly Vector3 m_rotation;
    private readonly List<(Transform Child, Vector3 Position, Quaternion Rotation)> m_children = new(8);
    private Quaternion m_quaternion = Quaternion.Identity;
    private Vector3? m_localPositionOverride;

    public CharacterEmitters.Location Location => m_location;

    public void Initialise() => m_quaternion = Maths.Euler(m_rotation);

    /// <summary>Lets the place be where a part of the racer is.</summary>
    public void Follow(Transform part) => (m_parent, m_offset) = (part, default);

    /// <summary>Takes an object on; it is in its place at once.</summary>
    public void Add(Transform child)
    {
        if (PlaceOf(child) < 0)
        {
            m_children.Add((child, child.LocalPosition, child.LocalRotation));
            Place(child, child.LocalPosition, child.LocalRotation);
        }
    }

    /// <summary>Lets go of an object and gives it back the place that it came with.</summary>
    public void Remove(Transform child)
    {
        int place = PlaceOf(child);
        if (place >= 0)
        {
            (child.LocalPosition, child.LocalRotation) = (m_children[place].Position, m_children[place].Rotation);
            m_children.RemoveAt(place);
        }
    }

    public Vector3 GetPosition() => m_parent.Position + Vector3.Transform(m_offset, m_parent.Rotation);

    /// <summary>Puts what is attached elsewhere, for one frame.</summary>
    public void SetLocalPositionOverride(Vector3 position) => m_localPositionOverride = position;

    public void LerpLocalPosition(Vector3 target, float fraction)
    {
        if (m_children.Count > 0)
        {
            m_localPositionOverride = Maths.Lerp(m_children[^1].Position, target, fraction);
        }
    }

    /// <summary>Brings everything attached to its place.</summary>
    public void Place()
    {
        for (int i = m_children.Count - 1; i >= 0; i--)
        {
            (Transform child, Vector3 position, Quaternion rotation) = m_children[i];
            if (child == null)
            {
                m_children.RemoveAt(i);
                continue;
            }
            Place(child, m_localPositionOverride ?? position, rotation);
        }
        m_localPositionOverride = null;
    }

    private int PlaceOf(Transform child)
    {
        int place = m_children.Count - 1;
        while (place >= 0 && m_children[place].Child != child)
        {
            place--;
        }
        return place;
    }

    private void Place(Transform child, Vector3 position, Quaternion rotation) =>
        child.SetPositionAndRotation(m_parent.Position + Vector3.Transform(position + m_offset, m_parent.Rotation), m_parent.Rotation * m_quaternion * rotation);
}
