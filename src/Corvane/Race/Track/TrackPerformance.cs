using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Measures how many pictures a second there are in each tenth of a race. The diagnostics tell it of the last one.</summary>
public sealed class TrackPerformance : ComponentSingleton<TrackPerformance>
{
    private const int Segments = 10;

    private readonly List<int> m_fpsMeasurements = new(Segments);
    private long m_frame;
    private double m_lastInterval;
    private bool m_isRunning;

    protected override void Awake()
    {
        base.Awake();
        QXDeveloperDiagnostics.AddHandler(Report);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    protected override void Update()
    {
        if (!m_isRunning || !RaceScene.IsOn)
        {
            return;
        }
        RaceWorldInformation road = RaceScene.Road;
        if (road.GetCharacterCurrentDistance(RaceScene.Session.PlayerIndex) >= road.TotalTrackLength * (m_fpsMeasurements.Count + 1) / Segments)
        {
            m_fpsMeasurements.Add((int)((Time.FrameNumber - m_frame) / (Time.RealSinceStart - m_lastInterval)));
            (m_frame, m_lastInterval) = (Time.FrameNumber, Time.RealSinceStart);
            m_isRunning = m_fpsMeasurements.Count < Segments;
        }
    }

    protected override void OnDestroy()
    {
        QXDeveloperDiagnostics.RemoveHandler(Report);
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void Report(IDictionary<string, string> diagnostics) => diagnostics["FPS"] = m_fpsMeasurements.Count == 0 ? "N/A" : string.Join(' ', m_fpsMeasurements);

    private void Event_OnEnterRunning()
    {
        m_fpsMeasurements.Clear();
        (m_frame, m_lastInterval, m_isRunning) = (Time.FrameNumber, Time.RealSinceStart, true);
    }

    private void Event_OnRacerFinishedRace(int sessionIndex) => m_isRunning &= sessionIndex != RaceScene.Session.PlayerIndex;
}
