using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>While it is on, draws rings, item boxes, collectables and the weapons of everybody but its racer's team.</summary>
public sealed class MagnetComponent(Character character)
{
    private readonly int[] m_chunks = new int[3];
    private MagneticObject m_kinds = MagneticObject.Rings;
    private float m_magnetDistanceSqr;

    /// <summary>What a magnet draws.</summary>
    [Flags]
    public enum MagneticObject { None = 0, Rings = 1, Powerups = 2, Weapons = 4, Collectables = 8, All = 15 }

    public bool IsActive { get; private set; }

    public void Activate(MagneticObject kinds, float rangeSqr) => (m_kinds, m_magnetDistanceSqr, IsActive) = (kinds, rangeSqr, true);

    public void Disable() => IsActive = false;

    public void Update()
    {
        if (!IsActive || character.TrackMovementController.CurrentTrackPiece is not { } piece)
        {
            return;
        }
        if (Draws(MagneticObject.Rings))
        {
            RaceScene.Track.RingManager.MagnetizeRingsAtDistanceFromCharacter(
                character, m_magnetDistanceSqr, character.Params.PowerupMagnetTimeToReachCharacter, character.Params.PowerupMagnetTimeToCircleCharacter);
        }
        (m_chunks[0], m_chunks[1], m_chunks[2]) = (piece.ChunkID, piece.PreviousPiece?.ChunkID ?? -1, piece.NextPiece?.ChunkID ?? -1);
        if (Draws(MagneticObject.Powerups))
        {
            Draw(TrackObjectTypes.PowerUp);
        }
        if (Draws(MagneticObject.Collectables))
        {
            Draw(TrackObjectTypes.Collectable);
        }
        if (Draws(MagneticObject.Weapons))
        {
            DrawWeapons();
        }
    }

    private bool Draws(MagneticObject kind) => (m_kinds & kind) != 0;

    private void Draw(TrackObjectTypes type)
    {
        foreach (int chunk in m_chunks)
        {
            List<TrackObjectLocation>? things = chunk < 0 ? null : RaceScene.Road.GetObjectsInChunk(type, chunk);
            for (int i = (things?.Count ?? 0) - 1; i >= 0; i--)
            {
                Draw(things![i].TrackObject as IMagneticTrackObject);
            }
        }
    }

    private void DrawWeapons()
    {
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int racer = 0; racer < racers.Count; racer++)
        {
            IReadOnlyList<Weapon> weapons = racers[racer].Params.ActiveWeapons;
            for (int i = racers[racer].IsFriendlyTo(character) ? -1 : weapons.Count - 1; i >= 0; i--)
            {
                Draw(weapons[i] as IMagneticTrackObject);
            }
        }
    }

    private void Draw(IMagneticTrackObject? thing)
    {
        if (thing?.CanMagnetise(character, m_magnetDistanceSqr) == true)
        {
            thing.Magnetise(character);
        }
    }
}
