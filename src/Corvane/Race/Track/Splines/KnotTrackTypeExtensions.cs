namespace Corvane.Race.Track;

/// <summary>What can be asked of a knot's type.</summary>
public static class KnotTrackTypeExtensions
{
    /// <summary>Whether racers and projectiles can follow the segment.</summary>
    public static bool CanBeTracked(this KnotTrackType type) => type != KnotTrackType.None;
}
