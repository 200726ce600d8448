using Corvane.Input.Steering;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public sealed partial class RaceCharactersManager
{
    /// <summary>Stops the race from the next frame on. Against the clock only the steering stops.</summary>
    /// <param name="alsoAffectTimeScale">Whether time stops as well.</param>
    /// <param name="timeScale">For lessons that slow the race down: how fast time goes from now on. Nothing else stops then.</param>
    public void PauseRace(bool alsoAffectTimeScale = true, AnimationCurve? timeScale = null) => RoutineUtils.OnNextFrame(() =>
    {
        if (Instance == this)
        {
            PauseGame(paused: true, alsoAffectTimeScale, timeScale);
        }
    });

    public void ResumeRace(AnimationCurve? timeScale = null) => PauseGame(paused: false, alsoAffectTimeScale: true, timeScale);

    /// <summary>Stops the race at once, or lets it go on.</summary>
    public void PauseGame(bool paused, bool alsoAffectTimeScale, AnimationCurve? timeScale = null)
    {
        if (timeScale is not null)
        {
            m_characters.ForEach(character => character.Audio.StopAllSounds());
            TimeScaler.InitiateTimeChangeLerp(timeScale);
            return;
        }
        Session session = RaceScene.Session;
        bool stands = paused && session.RaceMode != RaceMode.TimeTrial1P;
        foreach (Character character in m_characters)
        {
            character.EnableMovement(!stands);
        }
        ControlSystemManager.Instance!.AllowSteering(!paused);
        AudioListener.Paused = stands;
        if (alsoAffectTimeScale && paused)
        {
            TimeScaler.FreezeGame();
        }
        else if (alsoAffectTimeScale)
        {
            TimeScaler.UnfreezeGame();
        }
    }

    /// <summary>
    /// A race on this device waits while its window is away. Coming back, the player finds the pause dialog; before the start and after the
    /// finish there is none, and the race just goes on.
    /// </summary>
    protected override void OnApplicationFocus(bool focused)
    {
        if (RaceScene.Session is not { IsLocalConnection: true } session)
        {
            return;
        }
        if (!session.IsRunning || session.LocalPlayer is not { FinishedRace: false })
        {
            PauseGame(!focused, alsoAffectTimeScale: true);
        }
        else if (!focused)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnCountdownInterrupted);
            QXEventDispatch.GenerateEvent(EventNames.OnGamePause);
        }
    }

    private void Event_OnGamePause() => PauseRace(alsoAffectTimeScale: RaceScene.Rules.RaceMode != RaceMode.TimeTrial1P);

    /// <summary>Once the race server is gone everybody stands, whatever the countdown says; and so they do in a lesson that has stopped them.</summary>
    private void Event_OnFinishedRaceCountdown()
    {
        if (RaceScene.Session.Connection.Status != ConnectionBase.ConnectionStatus.LostPermenantly)
        {
            PauseGame(paused: false, alsoAffectTimeScale: !IsHeldByLesson);
        }
    }
}
