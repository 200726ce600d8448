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
    private const int Hundredths = 100;

    private readonly Text m_secondsText = null!;
    private readonly Text m_hundredthsText = null!;

    /// <summary>The latest lap comes first.</summary>
    private readonly Text[] m_earlierLaps = [];
    private readonly Text m_bestTimeText = null!;
    private bool m_useTotalTime;

    protected override void OnEnable()
    {
        Session session = RaceScene.Session;
        m_useTotalTime = session.RaceMode == RaceMode.TimeTrial1P;
        TimeSpan? best = m_useTotalTime ? TimeToBeat.Get(session.RaceType, session.Track!.SceneName, session.Track.LapCount) : null;
        m_bestTimeText.SceneObject.SetActive(best is not null);
        m_bestTimeText.Content = StringTable.GetString("LABEL_BEST_TIME", TimeFormatting.LocaliseTimeTrialRaceDuration(best ?? default));
        Array.ForEach(m_earlierLaps, static text => text.SceneObject.SetActive(false));
        if (!m_useTotalTime)
        {
            RaceScene.Rules.OnLapCompleted += OnLapCompleted;
        }
    }

    protected override void OnDisable() => RaceManager.Instance?.OnLapCompleted -= OnLapCompleted;

    protected override void Update()
    {
        RaceManager race = RaceScene.Rules;
        float time = m_useTotalTime ? race.GetTotalLapTimeInSecs() : race.GetLapTimeInSecs(race.LapsCompleted(RaceScene.Session.PlayerIndex));
        (int seconds, int hundredths) = Math.DivRem((int)(time * Hundredths), Hundredths);
        m_hundredthsText.Write($"{hundredths:00}");
        m_secondsText.Write($"{seconds / 60}:{seconds % 60:00}.");
    }

    private void OnLapCompleted(int lapsRemaining)
    {
        RaceManager race = RaceScene.Rules;
        int lap = race.NumberOfLaps - lapsRemaining;
        for (int line = 0; line < m_earlierLaps.Length && lap > line; line++)
        {
            int shown = lap - line;
            m_earlierLaps[line].SceneObject.SetActive(true);
            m_earlierLaps[line].Content = $"{StringTable.GetString(Strings.LABEL_LAP_NUMBER, shown)}  {race.GetLapTimeFormatted(shown - 1, RaceManager.TimeFormat.Centiseconds)}";
        }
    }
}
