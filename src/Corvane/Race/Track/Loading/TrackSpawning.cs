using System.Collections;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Brings a loaded track into the race: waits for the race's managers and hands them the track's pieces.</summary>
public sealed class TrackSpawning : ComponentManager
{
    private readonly SystemRef<RaceManager> m_raceManagerRef = ProcessManager.GetSystemRef<RaceManager>();
    private readonly SystemRef<RaceWorldInformation> m_raceWorldRef = ProcessManager.GetSystemRef<RaceWorldInformation>();

    protected override IEnumerator StartSteps()
    {
        yield return m_raceManagerRef.WaitOnSystem();
        yield return m_raceWorldRef.WaitOnSystem();
        m_raceWorldRef.Get()!.InitialiseChunks(GetComponent<TrackNew>()!.Pieces);
        yield return base.StartSteps();
    }
}
