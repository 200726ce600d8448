namespace Corvane.Race.Track;

/// <summary>What lies under a knot's segment. <see cref="None"/> is no part of the road.</summary>
public enum KnotTrackType { Track, Gap, ConveyorFast, ConveyorSlow, Spring, Jump, None = 255 }
