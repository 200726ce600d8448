using Corvane.Race.Net;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Flow;

/// <summary>
/// Watches for a player who waits for the game in vain. What should have led on may have failed in a routine, a dialog or an event of others, who keep that to themselves.
/// </summary>
internal sealed class Standstill
{
    /// <summary>Seconds of the game's own time, in which a long frame is short: neither a machine that sleeps nor one that is slow uses them up.</summary>
    private const float Patience = 120;

    private float m_waited;

    /// <summary>Looks once a frame; true when the player has had nothing to press and nothing to drive for too long. Then the wait begins anew.</summary>
    public bool IsOver()
    {
        m_waited = m_waited > Patience || IsRacing() || CanPress() ? 0 : m_waited + Time.UnscaledDelta;
        return m_waited > Patience;
    }

    /// <summary>Whether the player has a kart to drive, or a race on a server goes on, which gives up by itself.</summary>
    private static bool IsRacing() => GameFlow.Instance is { RaceEnding: false } flow && SessionManager.CurrentSession is { } session && (session.IsLocalConnection
        ? flow.RaceInProgress && session is { GameState: Session.GameStateType.Starting or Session.GameStateType.Running, CurrentRunData.LocalPlayerPositionData: null }
        : session is { GameState: not Session.GameStateType.Finished, Connection.State: < ConnectionBase.ConnectionStateType.Destroying });

    /// <summary>Whether any control that is there can be used, and seen: a page that goes, loads or lies beneath a question has none.</summary>
    private static bool CanPress()
    {
        bool isRaceLoading = GameFlow.Instance is { RaceLoadingInProgress: true } or { RaceEnding: true };
        if (FullScreenTransitionManager.Instance is { IsCovered: true } || (isRaceLoading && DialogSystem.Instance.Empty && OverlaySystem.Instance.Interruption == null))
        {
            return false;                                                   // the picture is covered, and only questions lie above that
        }
        foreach (Selectable control in Selectable.All)
        {
            if (control.IsInteractable)
            {
                return true;
            }
        }
        return false;
    }
}
