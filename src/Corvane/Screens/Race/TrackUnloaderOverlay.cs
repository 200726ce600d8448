using System.Collections;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Keeps the way out of a race covered until the server has told what the race brings, and knows which page comes next.</summary>
public sealed class TrackUnloaderOverlay : RaceCover
{
    /// <summary>What the server tells later is shown at home.</summary>
    private readonly float m_timeOutSeconds = 5;

    public static TrackUnloaderOverlay? Instance { get; private set; }

    protected override bool IsBusy => GameFlow.Instance!.RaceEnding;

    protected override float DoneShare => 1 - LoadedShare;

    /// <summary>Whoever has made a race may want to change it for the next one.</summary>
    public static MenuPageIdentifier GetPageToOpenOnRaceClosed(RaceType raceType, RaceMode raceMode)
    {
        MenuPageIdentifier page = (raceType, raceMode) switch
        {
            (RaceType.Practice or RaceType.Online, RaceMode.TimeTrial1P) => MenuPageIdentifier.time_trial_page,
            (RaceType.Practice, _) => MenuPageIdentifier.lobby_setup,
            (RaceType.Private, _) when ProcessManager.GetSystemSafe<PrivateRaceManager>()?.Cache.Lobby is not null => MenuPageIdentifier.lobby_setup,
            _ => MenuPageIdentifier.home_page,
        };
        return GuiPageLoader.HasScene((int)page) ? page : MenuPageIdentifier.home_page;
    }

    public IEnumerator WaitForResults()
    {
        for (float time = 0; time < m_timeOutSeconds && SessionManager.LastRace is { HasReward: true, IsComplete: false }; time += Time.UnscaledDelta)
        {
            yield return null;
        }
    }

    protected override void Awake() => Instance = this;
}
