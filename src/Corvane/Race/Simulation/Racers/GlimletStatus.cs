using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What a racer waits for from the race server; the number stands in its slot until the answer comes.</summary>
public enum GlimletStatus
{
    PowerupCollectPending = -1,
    PowerupGiftSentPending = -2,
    PowerupGiftReceivePending = -3,
    PowerupStealPending = -4,
    PowerupShiftBuffering = -5,
}
