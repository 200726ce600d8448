using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The places on a racer where effects, trails and power-ups sit, and the way by which the racer shows effects.</summary>
[ExecutionOrder(FrameOrder.RacerEffects)]
public sealed class CharacterEmitters : Component
{
    private readonly List<EmitterNode> m_nodes = [];
    private bool m_enabled;
    private Character m_character = null!;
    private CharacterColors m_colours = new();
    private float m_scale = 1;

    public enum Location
    {
        Character, Front, Rear, Left, Right, VehicleFront, Powerup, ExhaustLeft, ExhaustRight, RearWheels, SSOA, RearWheelLeft, RearWheelRight, Glimlet, VehicleCenter,
    }

    /// <summary>Lets the kart's parts bring places of their own; later parts win.</summary>
    public void AddPartOverrides(IReadOnlyList<CarPartInstance> parts)
    {
        foreach (CarPartInstance part in parts)
        {
            foreach (EmitterNode node in part.GetComponent<CharacterEmitters>().OrNull()?.m_nodes ?? [])
            {
                int place = m_nodes.FindIndex(known => known.Location == node.Location);
                if (place < 0)
                {
                    m_nodes.Add(node);
                }
                else
                {
                    m_nodes[place] = node;
                }
            }
        }
    }

    public void Initialise(Character character, CharacterColors colours, float scale)
    {
        m_nodes.ForEach(node => node.Initialise());
        (m_character, m_colours, m_scale, m_enabled) = (character, colours, scale, true);
    }

    /// <summary>Lets an object follow a place; false when the racer has no such place.</summary>
    public bool Attach(Location location, Transform child)
    {
        EmitterNode? node = Find(location);
        node?.Add(child);
        return node is not null;
    }

    public bool Detach(Location location, Transform child)
    {
        EmitterNode? node = Find(location);
        node?.Remove(child);
        return node is not null;
    }

    /// <summary>Lets a place be where a part of the racer is.</summary>
    public void Follow(Location location, Transform part) => Find(location)?.Follow(part);

    /// <summary>Puts what is attached to a place elsewhere, for one frame.</summary>
    public void SetLocalPositionOverride(Location location, Vector3 position) => Find(location)?.SetLocalPositionOverride(position);

    public void LerpLocalPosition(Location location, Vector3 target, float fraction) => Find(location)?.LerpLocalPosition(target, fraction);

    /// <summary>The place in the world; the racer's own when it has no such place.</summary>
    public Vector3 GetPosition(Location location) => Find(location)?.GetPosition() ?? Transform.Position;

    public void PlayCharacterEffect(CharacterEffectType effect)
    {
        if (m_enabled)
        {
            CharacterEffectController.Instance.OrNull()?.PlayCharacterEffect(m_character, effect, m_colours, m_scale);
        }
    }

    public void StopCharacterEffect(CharacterEffectType effect) => CharacterEffectController.Instance.OrNull()?.StopCharacterEffect(m_character, effect);

    /// <summary>Lets an effect throw out nothing for a while, as off the ground.</summary>
    public static void EnableCharacterEffectEmissions(Character character, CharacterEffectType effect, bool enable) =>
        CharacterEffectController.Instance.OrNull()?.EnableCharacterEffectEmissions(character, effect, enable);

    /// <summary>Ends all effects but that of the finish, and lets none begin any more.</summary>
    public void TriggerRaceFinished()
    {
        CharacterEffectController.Instance.OrNull()?.StopAllCharacterEffects(m_character);
        PlayCharacterEffect(CharacterEffectType.CharacterCrossedFinishLine);
        m_enabled = false;
    }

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
