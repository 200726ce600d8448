using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Takes the next power-up box.</summary>
public sealed class Behaviour_CollectPowerups() : Behaviour_HitTrackObject(TrackObjectTypes.PowerUp);
