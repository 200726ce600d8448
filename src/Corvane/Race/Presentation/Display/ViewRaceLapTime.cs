using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows how long the present lap has lasted, and the laps before it; in a time trial the whole run, and the time to beat.</summary>
public sealed class ViewRaceLapTime : Component
{
    /// <summary>The time that runs, and below it the laps before, the latest one first.</summary>
    private readonly Text[] m_raceLapText = [];
    private readonly Text m_bestTimeText = null!;
    private bool m_useTotalTime;
    private RaceManager.TimeFormat m_timeFormat;

    protected override void OnEnable()
    {
        Session session = RaceScene.Session;
        m_useTotalTime = session.RaceMode == RaceMode.TimeTrial1P;
        m_timeFormat = m_useTotalTime ? RaceManager.TimeFormat.Centiseconds : RaceManager.TimeFormat.Milliseconds;
        TimeSpan? best = m_useTotalTime ? TimeToBeat.Get(session.RaceType, session.Track!.SceneName, session.Track.LapCount) : null;
        m_bestTimeText.SceneObject.SetActive(best is not null);
        m_bestTimeText.Content = StringTable.GetString("LABEL_BEST_TIME", TimeFormatting.LocaliseTimeTrialRaceDuration(best ?? default));
        Array.ForEach(m_raceLapText[1..], static text => text.SceneObject.SetActive(false));
        if (!m_useTotalTime)
        {
            RaceScene.Rules.OnLapCompleted += OnLapCompleted;
        }
    }

    protected override void OnDisable() => RaceManager.Instance?.OnLapCompleted -= OnLapCompleted;

    protected override void Update()
    {
        RaceManager race = RaceScene.Rules;
        float seconds = m_useTotalTime ? race.GetTotalLapTimeInSecs() : race.GetLapTimeInSecs(race.LapsCompleted(RaceScene.Session.PlayerIndex));
        RaceManager.WriteLapTime(m_raceLapText[0], seconds, m_timeFormat);
    }

    private void OnLapCompleted(int lapsRemaining)
    {
        RaceManager race = RaceScene.Rules;
        int lap = race.NumberOfLaps - lapsRemaining;
        for (int line = 1; line < m_raceLapText.Length && lap >= line; line++)
        {
            int shown = lap - line + 1;
            m_raceLapText[line].SceneObject.SetActive(true);
            m_raceLapText[line].Content = $"{StringTable.GetString(Strings.LABEL_LAP_NUMBER, shown)}  {race.GetLapTimeFormatted(shown - 1, m_timeFormat)}";
        }
    }
}
