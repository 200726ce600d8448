using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.TrackDefinition;

namespace Corvane.Data;

/// <summary>A track that can be raced on.</summary>
public sealed class TrackDefinition : DataDefinition<string, TrackDefinition>
{
    public TrackDefinition(Record record) => Record = record;

    public Record Record { get; }

    public Tracks TrackType => Record.Track;

    /// <summary>The track's name in the statistics of a race.</summary>
    public string TrackTypeName => Record.TrackTypeName ?? "";

    public TrackZones TrackZone => Record.Zone;

    public string SceneName => Record.SceneName ?? "";

    public string TrackName => StringTable.GetString(Record.Label?.Name ?? 0);

    public string ZoneName => StringTable.GetString(Record.Label?.Description ?? 0);

    public Difficulty Difficulty => Record.Difficulty;

    /// <summary>The tier that unlocks the track.</summary>
    public Tiers UnlockTier => Record.FirstTier;

    public bool Clockwise => Record.Clockwise;

    /// <summary>Whether lobbies and practice races offer the track.</summary>
    public bool IncludeInTracksArray => Record.IncludeInTracksArray;

    public int LapCount { get; set; } = 3;

    /// <summary>A copy whose lap count a race may change.</summary>
    public TrackDefinition Clone() => new(Record) { LapCount = LapCount };
}
