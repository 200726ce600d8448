using Tarvo.Enums;

namespace Corvane.Data.Courses;

/// <summary>What a mode of racing asks of a track.</summary>
public sealed class TracksPerRaceModeDefinition(ClientDataApi.TracksPerRaceModeDefinition record) : DataDefinition<Tracks, TracksPerRaceModeDefinition>
{
    public RaceMode RaceMode => record.RaceMode;

    public Tracks TrackType => record.Track;

    public int Laps => record.Laps;

    /// <summary>The time to beat, as a text.</summary>
    public string CreatorTime => record.CreatorTime ?? "";
}
