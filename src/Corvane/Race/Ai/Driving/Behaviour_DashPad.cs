using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Drives over the next dash pad.</summary>
public sealed class Behaviour_DashPad() : Behaviour_HitTrackObject(TrackObjectTypes.BoostPad);
