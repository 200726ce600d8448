using System.Collections;

namespace Engine;

/// <summary>The handle of a sequence that goes on over several frames.</summary>
public sealed class Routine
{
    internal Routine(Component owner) => Owner = owner;

    /// <summary>True once the sequence ran out, failed or was stopped.</summary>
    public bool IsDone { get; internal set; }

    /// <summary>What ended the sequence before its time, or null.</summary>
    public Exception? Failure { get; internal set; }

    internal Component Owner { get; }

    /// <summary>The sequence and, above it, those that it runs nested.</summary>
    internal Stack<IEnumerator> Sequences { get; } = new(2);

    internal bool IsRunning { get; set; }

    /// <summary>What the routine waits for, as far as it is more than a frame.</summary>
    internal object? WaitsFor { get; set; }

    internal double DueAt { get; set; }

    internal long YieldedAt { get; set; }
}
