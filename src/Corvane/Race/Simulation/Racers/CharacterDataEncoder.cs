using Corvane.Race.Net;

namespace Corvane.Race.Simulation;

/// <summary>Tells the race server, whenever it wants to know, where a racer of this device is and how it moves.</summary>
public sealed class CharacterDataEncoder
{
    private Character m_character = null!;

    public void Initialise(Character character)
    {
        m_character = character;
        character.SessionPlayer!.RequestPlayerSnapshot += OnPlayerRequested;
    }

    public void OnTeardown()
    {
        if (m_character.OrNull()?.SessionPlayer is { } player)
        {
            player.RequestPlayerSnapshot -= OnPlayerRequested;
        }
    }

    private SnapshotData OnPlayerRequested()
    {
        MainTrackMovementController movement = m_character.TrackMovementController;
        return new SnapshotData(
            RaceScene.Session.FixedServerTimeMilliseconds, m_character.CurrentPosition, m_character.CurrentRotation,
            m_character.Params.SteeringAngle, m_character.CurrentSpeed, movement.CurrentTrackPiece?.Identifier ?? -1, movement.SplineDistance, movement.RibbonOffset);
    }
}
