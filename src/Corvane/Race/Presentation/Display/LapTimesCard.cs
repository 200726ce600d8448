using Corvane.Localisation;
using Corvane.Race.Simulation;
using Quillon.Texts;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lists how long each of the player's laps took, and marks the best.</summary>
public sealed class LapTimesCard : Component
{
    private readonly Transform m_rows = null!;
    private readonly string m_rowTemplate = "lap_time_row";
    private readonly int m_mostRows = 6;

    protected override void OnEnable()
    {
        RaceManager race = RaceManager.Instance!;
        int first = Math.Max(0, race.NumberOfLaps - m_mostRows);
        int best = Enumerable.Range(0, race.NumberOfLaps).MinBy(race.GetLapTimeInSecs);
        SceneObject template = Engine.Resources.Load<SceneObject>(m_rowTemplate)!;
        for (int lap = first; lap < race.NumberOfLaps; lap++)
        {
            SceneObject row = Instantiate(template, m_rows);
            row.Transform.Find("lap")!.GetComponent<Text>()!.Content = StringTable.GetString(Strings.LABEL_LAP_NUMBER, lap + 1);
            row.Transform.Find("time")!.GetComponent<Text>()!.Content =
                RaceManager.FormatLapTime(race.GetLapTimeInSecs(lap), RaceManager.TimeFormat.Centiseconds).RemoveWhitespace();
            row.Transform.Find("best")!.SceneObject.SetActive(lap == best && race.NumberOfLaps > 1);
        }
    }
}
