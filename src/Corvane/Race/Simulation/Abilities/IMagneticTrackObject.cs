namespace Corvane.Race.Simulation;

/// <summary>Something that a racer's magnet can draw in.</summary>
public interface IMagneticTrackObject
{
    /// <summary>Whether the racer is near enough and the thing is free to come.</summary>
    bool CanMagnetise(Character character, float magnetiseDistanceSqr);

    /// <summary>Begins to draw the thing to the racer; false when it is on its way already.</summary>
    bool Magnetise(Character character);
}
