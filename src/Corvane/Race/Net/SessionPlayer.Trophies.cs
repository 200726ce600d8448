using Corvane.Data;
using Corvane.Meta.Tutorial;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

public sealed partial class SessionPlayer
{
    private readonly TrophyProjection? m_trophyProjection;
    private readonly bool m_isInPublicRace;

    /// <summary>How many trophies the race brings or costs the player.</summary>
    /// <param name="beaten">The session indices of those it beat; null for nobody.</param>
    /// <param name="hasWon">Whether its team won.</param>
    /// <param name="hasDoubled">Whether the gain was doubled.</param>
    public int CalculateTrophyGain(IReadOnlySet<int>? beaten, bool hasWon, out bool hasDoubled)
    {
        hasDoubled = false;
        if (m_trophyProjection is not { } projection)
        {
            return 0;
        }
        int gain = projection.Base;
        if (projection.PlayersWin is not { } win || projection.PlayersLose is not { } lose)
        {
            return gain;
        }
        for (int i = 0; i < Math.Min(win.Length, lose.Length); i++)
        {
            gain += i == projection.Index ? 0 : beaten?.Contains(i) == true ? win[i] : lose[i];
        }
        hasDoubled = hasWon && projection.CanDoubleTrophyRaceReward;
        return hasDoubled ? 2 * gain : hasWon ? gain : Math.Max(gain, LeastGainOfBeginners());
    }

    /// <summary>Until the tutorial has led them further, players lose little in public races.</summary>
    private int LeastGainOfBeginners() =>
        m_isInPublicRace && FTUEManager.Instance.OrNull()?.IsPhaseComplete(FTUEPhase.CharacterUnlock260) == false
            ? GlobalSettingsManager.MinimumTrophyChangeDuringFTUE : int.MinValue;
}
