using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Drives through the next speed gate.</summary>
public sealed class Behaviour_SpeedGate() : Behaviour_HitTrackObject(TrackObjectTypes.SpeedRing);
