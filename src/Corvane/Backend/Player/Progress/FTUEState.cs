using Corvane.Data.Progress;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>How far the player has come in the tutorial.</summary>
public sealed class FTUEState(FTUE? record = null) : StateValueContainer<FTUE>
{
    /// <summary>The bits in one number of the list of finished chapters.</summary>
    public const int WordSize = 32;

    /// <summary>Hears which chapters were newly finished, as bits like those of <see cref="CompletedPhases"/>.</summary>
    public static FastAction<int[]>? CompletedPhasesUpdated { get; set; }

    public FTUEPhase ActivePhase { get; } = record?.ActivePhase ?? 0;

    /// <summary>A bit for each chapter, at the place that its definition names.</summary>
    public IReadOnlyList<int> CompletedPhases { get; private set; } = record?.CompletedPhases ?? [];

    public bool IsPhaseActive(FTUEPhase phase) => phase == ActivePhase;

    /// <summary>False for a chapter that the game's data does not hold.</summary>
    public bool IsPhaseComplete(FTUEPhase phase) => FTUEPhaseDefinition.Get(phase) is { } definition && IsSet(CompletedPhases, definition.BitfieldIndex);

    /// <summary>Takes the new list of finished chapters, whatever the operation.</summary>
    public override void IngestUpdate(FTUE record, UpdateOperations operation, bool reverse)
    {
        if (!reverse && record.CompletedPhases is { } completed)
        {
            int[] added = [.. completed.Select((word, index) => word & ~CompletedPhases.ElementAtOrDefault(index))];
            CompletedPhases = completed;
            CompletedPhasesUpdated.Invoke(added);
        }
    }

    public override FTUE ToRecord() => new() { ActivePhase = ActivePhase, CompletedPhases = [.. CompletedPhases] };

    internal static bool IsSet(IReadOnlyList<int> words, int bit) => (words.ElementAtOrDefault(bit / WordSize) & (1 << (bit % WordSize))) != 0;
}
