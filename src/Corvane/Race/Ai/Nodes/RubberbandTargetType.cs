using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>To whom a driver keeps its distance.</summary>
public enum RubberbandTargetType { Default, MostAheadParticipant }
