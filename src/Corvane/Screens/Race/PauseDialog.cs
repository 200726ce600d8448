using Corvane.Input;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Asks the player of a paused race how to go on.</summary>
public sealed class PauseDialog : Component
{
    private readonly QXButton m_resume = null!;

    public void Action_OnGameResume()
    {
        Close();
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", true);
        QXEventDispatch.GenerateEvent("HideCursor");
    }

    public void Action_OnRestartRace()
    {
        Close();
        GameFlow.Instance!.RestartRace();
    }

    public void Action_OnQuitGame()
    {
        Close();
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
    }

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);
        m_resume.Select();
    }

    protected override void OnDisable() => ControlMapping.Unsubscribe(GameInput.Back, OnBack);

    private void OnBack(float value) => Action_OnGameResume();

    private void Close()
    {
        SceneObject.SetActive(false);
        AudioListener.Paused = false;
    }
}
