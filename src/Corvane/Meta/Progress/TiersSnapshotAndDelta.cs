using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>A change of the player's league, for whoever shows it.</summary>
public sealed class TiersSnapshotAndDelta
{
    /// <summary>The league before the change.</summary>
    public Tiers CurrentTier { get; private set; }

    public Tiers NewTier { get; private set; }

    /// <summary>How many leagues up; negative for down.</summary>
    public int TierDelta { get; private set; }

    /// <summary>The player has risen, and nobody has shown it yet.</summary>
    public bool Active { get; private set; }

    /// <summary>The rise has been shown.</summary>
    public void MarkAsInactive() => Active = false;

    internal void SetSnapshot(Tiers current, Tiers next)
    {
        (CurrentTier, NewTier) = (current, next);
        TierDelta = TierDefinition.Get(next)?.TierIndex - TierDefinition.Get(current)?.TierIndex ?? 0;
        Active = TierDelta > 0;
    }
}
