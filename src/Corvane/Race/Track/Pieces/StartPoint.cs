namespace Corvane.Race.Track;

/// <summary>A place on the grid.</summary>
public sealed class StartPoint : Component
{
    /// <summary>Ways to line up for the start.</summary>
    public enum FormationType { TriangleATeam3Character = 1, TriangleBTeam3Character = 2, Line4Team1Character = 3, ForwardATeam1Character = 4 }

    public FormationType Formation { get; internal set; } = FormationType.TriangleATeam3Character;

    /// <summary>The place within the formation.</summary>
    public int FormationIndex { get; internal set; }

    /// <summary>The piece on which it lies.</summary>
    public int TrackPieceID { get; internal set; } = TrackConstants.InvalidPieceID;

    public RuntimeTrackPiece? CurrentTrackPiece { get; private set; }

    protected override void Start() => CurrentTrackPiece = RaceScene.Track.GetTrackPieceFromID(TrackPieceID);
}
