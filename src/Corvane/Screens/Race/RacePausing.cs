using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Stops the race for its player, and lets it go on with a countdown.</summary>
public sealed class RacePausing : Component
{
    private static readonly Dictionary<PauseType, DialogPageIdentifier> s_typeToPageIdentifier = new()
    {
        [PauseType.Pause] = DialogPageIdentifier.pause,
        [PauseType.EndRun] = DialogPageIdentifier.end_run,
    };

    private readonly QXButton m_pauseButton = null!;

    /// <summary>Shown while nobody drives for want of a server. A press that leaves the race there asks for no break as well.</summary>
    private readonly SceneObject m_connectionLost = null!;
    private bool m_isPaused;
    private bool m_hasDialog;
    private bool m_isBeingCountedIn;
    private bool m_pausesWhenCountedIn;

    /// <summary>What a break is: the race waits for its player, or runs on and can only be left.</summary>
    public enum PauseType { Pause, EndRun }

    /// <summary>
    /// Whoever is through has nothing to pause: only the results are left. A race against others does not wait. While the racers are being
    /// counted in, the race pauses once that is over.
    /// </summary>
    public void Action_OnGamePause()
    {
        m_pausesWhenCountedIn |= m_isBeingCountedIn;
        if (m_isPaused || !DialogSystem.Instance.Empty || SessionManager.CurrentSession is not { IsRunning: true, LocalPlayer.FinishedRace: false, Connection.Status: not ConnectionBase.ConnectionStatus.LostPermenantly } session)
        {
            return;
        }
        if (session.IsLocalConnection)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnGamePause);
        }
        else
        {
            Ask(PauseType.EndRun);
        }
    }

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnFinishedRaceCountdown, this);
        QXEventDispatch.RegisterInterest(EventNames.OnGamePause, this);
        ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Held);    // for whoever holds the one that fires when he presses the other
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Back, OnBack);
        QXEventDispatch.UnregisterAllInterests(this);
    }

    protected override void Update()
    {
        bool isOnGrid = SessionManager.CurrentSession is { GameState: Session.GameStateType.Starting } && CameraStateMachine.Instance.OrNull()?.IsBehindCharacter == true;
        m_hasDialog = !DialogSystem.Instance.Empty || m_connectionLost.ActiveInHierarchy;
        m_isBeingCountedIn = !m_hasDialog && (m_isPaused || isOnGrid);
    }

    private static void Ask(PauseType type) => DialogSystem.Instance.ShowPage(s_typeToPageIdentifier[type]);

    /// <summary>The press that has just closed a dialog, or ended the intro, does nothing else; nor does one that fires, or one before the race goes on after a break.</summary>
    private void OnBack(float value)
    {
        if (!m_hasDialog && !m_isPaused && RaceKeys.ArePressed(GameInput.Back))
        {
            Action_OnGamePause();
        }
    }

    private void Event_OnGamePause()
    {
        m_isPaused = true;
        m_pauseButton.Interactable = false;
        Ask(PauseType.Pause);
        if (ControlMapping.LastInputType != InputType.Touch)
        {
            QXEventDispatch.GenerateEvent(EventNames.ShowCursor);
        }
    }

    /// <summary>Comes at the start of the race as well.</summary>
    private void Event_OnFinishedRaceCountdown()
    {
        m_isPaused = false;
        m_pauseButton.Interactable = true;
        QXEventDispatch.GenerateEvent(EventNames.OnGameUnpause);
        if (m_pausesWhenCountedIn)
        {
            m_pausesWhenCountedIn = m_isBeingCountedIn = false;
            Action_OnGamePause();
        }
    }
}
