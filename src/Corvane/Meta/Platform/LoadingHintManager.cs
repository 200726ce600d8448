using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>Advice for players who wait: another piece after each race.</summary>
public static class LoadingHintManager
{
    private static IReadOnlyList<Strings> Hints => [.. (DataManager.GameDefinitions?.HintCycle ?? []).Select(hint => hint!.Hint)];

    /// <summary>The advice of this wait; empty when there is none.</summary>
    public static string GetHint() => GetUniqueHints(1).FirstOrDefault("");

    /// <summary>So many different pieces of advice, or as many as there are: first that of this wait, then any.</summary>
    public static IReadOnlyList<string> GetUniqueHints(int count)
    {
        IReadOnlyList<Strings> hints = Hints;
        if (hints.Count == 0)
        {
            return [];
        }
        Strings first = hints[(PlayerStateManager.Instance.OrNull()?.LocalPlayerState.GetCounterState(Counters.RacesRun)?.Value ?? 0) % hints.Count];
        return [.. hints.Where(hint => hint != first).OrderBy(_ => Rng.Shared.Value()).Prepend(first).Take(count).Select(hint => StringTable.GetString(hint))];
    }
}
