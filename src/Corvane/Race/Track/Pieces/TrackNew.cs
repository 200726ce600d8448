using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>The root of a loaded track: its pieces by number and its places on the grid.</summary>
public sealed class TrackNew : Component
{
    private readonly Dictionary<StartPoint.FormationType, List<StartPoint>> m_startPoints = [];
    private StartPoint? m_fallbackStartPoint;
    private RuntimeTrackPiece[] m_runtimeTrackPieces = [];
    private RuntimeFinishLine? m_finishLine;

    public IReadOnlyList<RuntimeTrackPiece> Pieces => m_runtimeTrackPieces;

    public int PiecesCount => m_runtimeTrackPieces.Length;

    public TrackRingManager RingManager { get; private set; } = null!;

    /// <summary>The course that the track was built from.</summary>
    public Course? Course { get; private set; }

    public RuntimeFinishLine? GetFinishLine() => m_finishLine.OrNull();

    public void RegisterFinishLine(RuntimeFinishLine finishLine) => m_finishLine = finishLine;

    /// <summary>Gives the track its pieces, before it wakes up.</summary>
    internal void Build(Course? course, RuntimeTrackPiece[] pieces, IEnumerable<StartPoint> startPoints, StartPoint fallback)
    {
        (Course, m_runtimeTrackPieces, m_fallbackStartPoint) = (course, pieces, fallback);
        foreach (IGrouping<StartPoint.FormationType, StartPoint> formation in startPoints.GroupBy(point => point.Formation))
        {
            m_startPoints[formation.Key] = [.. formation.OrderBy(point => point.FormationIndex)];
        }
    }

    /// <summary>The piece of this number, or null.</summary>
    public RuntimeTrackPiece? GetTrackPieceFromID(int id) => id >= 0 && id < m_runtimeTrackPieces.Length ? m_runtimeTrackPieces[id] : null;

    /// <summary>Where a racer starts. What is not found is logged, and the fallback serves.</summary>
    public StartPoint GetStartPoint(Team team, int teammateIndex, RaceMode raceMode)
    {
        (StartPoint.FormationType Formation, int Index)? place = PlaceOf(team, teammateIndex, raceMode);
        if (place is { } known && m_startPoints.TryGetValue(known.Formation, out List<StartPoint>? points) && known.Index >= 0 && known.Index < points.Count)
        {
            return points[known.Index];
        }
        if (raceMode is RaceMode.Solo4P or RaceMode.Team2P or RaceMode.TimeTrial1P)
        {
            QXOutput.LogError("Start point not found");
        }
        return m_fallbackStartPoint!;
    }

    protected override void Awake()
    {
        foreach (IGrouping<int, RuntimeTrackPiece> hex in m_runtimeTrackPieces.GroupBy(piece => piece.ChunkID))
        {
            foreach (RuntimeTrackPiece piece in hex)
            {
                piece.Initialise(this, hex);
            }
        }
        TracksLoader.Instance!.RegisterTrack(this);
        RingManager = GetComponent<TrackRingManager>()!;
        RuntimeFinishLine.OnFinishLineLoaded += RegisterFinishLine;
    }

    protected override void OnDestroy() => RuntimeFinishLine.OnFinishLineLoaded -= RegisterFinishLine;

    private static (StartPoint.FormationType, int)? PlaceOf(Team team, int teammateIndex, RaceMode raceMode)
    {
        switch (raceMode, team)
        {
            case (RaceMode.Solo4P or RaceMode.Team2P, Team.TeamSlipstreamMayhem): return (StartPoint.FormationType.ForwardATeam1Character, 0);
            case (RaceMode.Solo4P, Team.TeamA): return (StartPoint.FormationType.Line4Team1Character, 0);
            case (RaceMode.Solo4P, Team.TeamB): return (StartPoint.FormationType.Line4Team1Character, 1);
            case (RaceMode.Solo4P, Team.TeamC): return (StartPoint.FormationType.Line4Team1Character, 2);
            case (RaceMode.Solo4P, Team.TeamD): return (StartPoint.FormationType.Line4Team1Character, 3);
            case (RaceMode.Team2P, Team.TeamA): return (StartPoint.FormationType.TriangleATeam3Character, teammateIndex);
            case (RaceMode.Team2P, Team.TeamB): return (StartPoint.FormationType.TriangleBTeam3Character, teammateIndex);
            case (RaceMode.TimeTrial1P, _): return (StartPoint.FormationType.TriangleATeam3Character, 0);
            case (RaceMode.Solo4P or RaceMode.Team2P, _):
                QXOutput.LogError($"Unhandled team '{team.GetString()}' for race mode '{raceMode.GetString()}'");
                return null;
            default:
                QXOutput.LogError($"Unhandled race mode '{raceMode.GetString()}'");
                return null;
        }
    }
}
