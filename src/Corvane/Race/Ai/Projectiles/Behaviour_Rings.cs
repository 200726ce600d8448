using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Does nothing; tree files name it.</summary>
public sealed class Behaviour_Rings : Behaviour_Base;
