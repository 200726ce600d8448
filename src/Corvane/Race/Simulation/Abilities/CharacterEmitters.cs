namespace Corvane.Race.Simulation.Abilities;

/// <summary>The places on a racer where effects, trails and power-ups sit.</summary>
[ExecutionOrder(-40)]
public sealed class CharacterEmitters : Component
{
    private readonly List<EmitterNode> m_nodes = [];

    public enum Location
    {
        Character, Front, Rear, Left, Right, VehicleFront, Powerup, ExhaustLeft, ExhaustRight, RearWheels, SSOA, RearWheelLeft, RearWheelRight, Glimlet, VehicleCenter,
    }

    /// <summary>Lets an object follow a place; false when the racer has no such place.</summary>
    public bool Attach(Location location, Transform child)
    {
        EmitterNode? node = Find(location);
        node.OrNull()?.Add(child);
        return node != null;
    }

    public bool Detach(Location location, Transform child)
    {
        EmitterNode? node = Find(location);
        node.OrNull()?.Remove(child);
        return node != null;
    }

    /// <summary>Puts what is attached to a place elsewhere, for one frame.</summary>
    public void SetLocalPositionOverride(Location location, Vector3 position) => Find(location).OrNull()?.SetLocalPositionOverride(position);

    public void LerpLocalPosition(Location location, Vector3 target, float fraction) => Find(location).OrNull()?.LerpLocalPosition(target, fraction);

    /// <summary>The place in the world; the racer's own when it has no such place.</summary>
    public Vector3 GetPosition(Location location) => (Find(location).OrNull()?.Transform ?? Transform).Position;

    protected override void Awake() => SceneObject.GetComponentsInChildren(true, m_nodes);

    protected override void LateUpdate()
    {
        foreach (EmitterNode node in m_nodes)
        {
            node.Place();
        }
    }

    private EmitterNode? Find(Location location)
    {
        foreach (EmitterNode node in m_nodes)
        {
            if (node.Location == location)
            {
                return node;
            }
        }
        return null;
    }
}
