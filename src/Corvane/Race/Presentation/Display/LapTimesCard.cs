using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lists how long each of the player's laps took, and marks the best.</summary>
public sealed class LapTimesCard : Component
{
    private const string NotDriven = "–";

    private readonly Transform m_rows = null!;
    private readonly string m_rowTemplate = "lap_time_row";
    private readonly int m_mostRows = 6;

    protected override void OnEnable()
    {
        RaceManager race = RaceScene.Rules;
        int[] times = [.. Enumerable.Range(0, race.NumberOfLaps).Select(lap => Milliseconds(race.GetLapTimeInSecs(lap)))];
        if (RaceScene.Session is { LocalPlayer: { FinishedRace: true } player } session && times[^1] > 0)
        {
            // as they are written, they add up to the race's time
            times[^1] = (int)(player.FinalTime - session.StartTimeMilliseconds) - times[..^1].Sum();
        }
        int best = times.Where(time => time > 0).DefaultIfEmpty().Min();
        SceneObject template = Engine.Resources.Load<SceneObject>(m_rowTemplate)!;
        for (int lap = Math.Max(0, times.Length - m_mostRows); lap < times.Length; lap++)
        {
            SceneObject row = Instantiate(template, m_rows);
            row.Transform.Find("lap")!.GetComponent<Text>()!.Content = StringTable.GetString(Strings.LABEL_LAP_NUMBER, lap + 1);
            row.Transform.Find("time")!.GetComponent<Text>()!.Content =
                times[lap] > 0 ? TimeFormatting.LocaliseDynamicRaceDuration(TimeSpan.FromMilliseconds(times[lap])) : NotDriven;
            row.Transform.Find("best")!.SceneObject.SetActive(times[lap] > 0 && times[lap] == best && times.Length > 1);
        }
    }

    private static int Milliseconds(float seconds) => (int)Math.Round(seconds * 1000.0);
}
