using Corvane.Localisation;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Race;

/// <summary>Tells the player that the race server has been lost for long: the race, which has gone on so far, waits for its last chance, and once the server is gone for good there is only the way out.</summary>
public sealed class RaceDisconnectManager : Component
{
    /// <summary>A press that was to fire, or to ask for a break, does not leave a race that may go on.</summary>
    private const float SecondsToSeeNotice = 1;

    private readonly SceneObject m_disconnectUI = null!;
    private readonly QXButton m_leave = null!;
    private double m_shownSince;

    public Bindable<bool> IsTryingAgain { get; } = new();

    public Bindable<string> Message { get; } = new("");

    /// <summary>The server is asked once more.</summary>
    public void Action_Wait()
    {
        Show(isTryingAgain: true);
        RaceScene.Racers.PauseRace(alsoAffectTimeScale: false);
    }

    /// <summary>The server is back.</summary>
    public void Action_GoOn()
    {
        if (m_disconnectUI.ActiveSelf)
        {
            Hide();
            RaceScene.Racers.ResumeRace();
        }
    }

    public void OnDisconnectQuit()
    {
        Hide();
        GameFlow.Instance!.LeaveRace();
    }

    protected override void Awake() => m_leave.TakesPresses = () => Time.UnscaledNow - m_shownSince >= SecondsToSeeNotice;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnSessionDisconnectRecieved, this);
        QXEventDispatch.RegisterInterest(EventNames.OnLobbyConnectionIssueOccurred, this);
    }

    protected override void OnDisable()
    {
        Hide();
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void Event_OnSessionDisconnectRecieved() => ShowEnd();

    private void Event_OnLobbyConnectionIssueOccurred() => ShowEnd();

    /// <summary>Whoever is through, as the server has said, has a result to look at, which needs none. A race that was called off has none.</summary>
    private void ShowEnd()
    {
        if (SessionManager.CurrentSession is { CurrentRunData.LocalPlayerPositionData: null })
        {
            Show(isTryingAgain: false);
        }
    }

    private void Show(bool isTryingAgain)
    {
        IsTryingAgain.Value = isTryingAgain;
        Message.Value = StringTable.GetString(isTryingAgain ? "BODY_CONNECTION_LOST" : "BODY_CONNECTION_GONE");
        if (!m_disconnectUI.ActiveSelf)
        {
            m_shownSince = Time.UnscaledNow;
            m_disconnectUI.SetActive(true);
        }
    }

    private void Hide() => m_disconnectUI.SetActive(false);
}
