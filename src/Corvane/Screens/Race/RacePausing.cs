using Corvane.Input;
using Corvane.Race.Net;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Stops the race for its player, and lets it go on with a countdown.</summary>
public sealed class RacePausing : Component
{
    private readonly QXButton m_pauseButton = null!;
    private readonly PauseDialog m_dialog = null!;
    private bool m_isPaused;

    /// <summary>Whoever is through has nothing to pause: only the results are left.</summary>
    public void Action_OnGamePause()
    {
        if (!m_isPaused && SessionManager.CurrentSession is { IsRunning: true, LocalPlayer.FinishedRace: false, Connection.Status: <= ConnectionBase.ConnectionStatus.Good })
        {
            QXEventDispatch.GenerateEvent("OnGamePause");
        }
    }

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnFinishedRaceCountdown", this);
        QXEventDispatch.RegisterInterest("OnGamePause", this);
        ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Back, OnBack);
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void OnBack(float value) => Action_OnGamePause();

    private void Event_OnGamePause()
    {
        m_isPaused = true;
        m_pauseButton.Interactable = false;
        m_dialog.SceneObject.SetActive(true);
        if (ControlMapping.LastInputType != InputType.Touch)
        {
            QXEventDispatch.GenerateEvent("ShowCursor");
        }
    }

    /// <summary>Comes at the start of the race as well.</summary>
    private void Event_OnFinishedRaceCountdown()
    {
        m_isPaused = false;
        m_pauseButton.Interactable = true;
        QXEventDispatch.GenerateEvent("OnGameUnpause");
    }
}
