using Tarvo.Enums;

namespace Corvane.Data.LiveEvents;

/// <summary>Whether a player may take part in an event, and in which group of players.</summary>
public readonly record struct EventEligiblity(Segments Segment, bool IsSegmented, bool IsEligible);
