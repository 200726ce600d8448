using Corvane.Data.Racing;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>One thing of a set that the player's team collects.</summary>
public sealed class CollectablePickUp : Touchable<CollectablePickUp>, IMagneticTrackObject
{
    private readonly Transform m_visualParent = null!;
    private readonly MagneticObjectBehaviour m_magneticObjectBehaviour = null!;
    private TrackObjectLocation? m_objectLocation;
    private int m_index = -1;

    public void SetUp(int index, CollectablesCommunityChallengeConfiguration configuration)
    {
        m_index = index;
        Instantiate(configuration.VisualTemplate, m_visualParent).GetComponent<CollectablePickUpVisual>()!.SetUp(index, configuration);
        m_objectLocation = RaceScene.Road.AddTrackObject(TrackObjectTypes.Collectable, this);
    }

    public bool CanMagnetise(Character character, float magnetiseDistanceSqr) => CanCharacterCollect(character)
        && m_objectLocation is { } place && Vector3.DistanceSquared(place.Position, character.CurrentPosition) < magnetiseDistanceSqr;

    public bool Magnetise(Character character) => m_magneticObjectBehaviour.Magnetise(character, racer => Collect(racer));

    /// <summary>A racer takes it; false when it is not for that one, or gone.</summary>
    public bool Collect(Character character)
    {
        if (m_objectLocation is null || !CanCharacterCollect(character))
        {
            return false;
        }
        QXEventDispatch.GenerateEvent(EventNames.CollectableCollected, m_index, character);
        RaceScene.Road.RemoveTrackObject(TrackObjectTypes.Collectable, m_objectLocation);
        m_objectLocation = null;
        Destroy(SceneObject);
        return true;
    }

    private static bool CanCharacterCollect(Character character) =>
        character.IsFriendly && (character.IsFriendlyDominant || GameplayModifierDefinition.Get(GameplayModifier.Collectables)?.CanTeammatesCollect == true);
}
