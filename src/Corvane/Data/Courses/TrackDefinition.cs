using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.TrackDefinition;

namespace Corvane.Data.Courses;

/// <summary>A track that can be raced on.</summary>
public sealed class TrackDefinition : DataDefinition<string, TrackDefinition>
{
    public TrackDefinition(Record record) => Record = record;

    public Record Record { get; }

    public Tracks TrackType => Record.Track;

    /// <summary>The track's name in the statistics of a race.</summary>
    public string TrackTypeName => Record.TrackTypeName ?? "";

    public TrackZones TrackZone => Record.Zone;

    /// <summary>What the zone is called in "zones.json".</summary>
    public string ZoneKey => TrackZone.GetString().Replace("Zone", "", StringComparison.Ordinal).ToLowerInvariant();

    public string SceneName => Record.SceneName ?? "";

    public string TrackName => StringTable.GetString(Record.Label?.Name ?? 0);

    public string ZoneName => StringTable.GetString(Record.Label?.Description ?? 0);

    /// <summary>Names of sprites.</summary>
    public string TrackImage => Record.Image?.Main ?? "";

    public string ZoneImage => Record.Image?.Icon ?? "";

    public string TrackMapImage => Record.Image?.RaceIcon ?? "";

    /// <summary>The template that shows at a kart what it holds on this course; empty for the usual one.</summary>
    public string PowerupPreviewerName => Record.PowerupPreviewerName ?? "";

    /// <summary>The pieces for the grid, for all laps, for the last one, and for the time after it.</summary>
    public AudioClip? ZoneMusicIntro => Record.ZoneMusicIntro.Asset<AudioClip>();

    public AudioClip? ZoneMusicLap => Record.ZoneMusicLap.Asset<AudioClip>();

    public AudioClip? ZoneMusicFinalLap => Record.ZoneMusicFinalLap.Asset<AudioClip>();

    public AudioClip? ZoneMusicOutro => Record.ZoneMusicOutro.Asset<AudioClip>();

    /// <summary>Semitones by which what is sung along with the zone's music is higher there than in D major.</summary>
    public int ZoneMusicKey => Record.ZoneMusicKey;

    public Colour TrackColourA => Record.TrackColourA.ToColour();

    public Colour TrackColourB => Record.TrackColourB.ToColour();

    public Colour TrackColourC => Record.TrackColourC.ToColour();

    public Difficulty Difficulty => Record.Difficulty;

    /// <summary>The tier that unlocks the track.</summary>
    public Tiers UnlockTier => Record.FirstTier;

    public bool Clockwise => Record.Clockwise;

    /// <summary>Whether lobbies and practice races offer the track.</summary>
    public bool IncludeInTracksArray => Record.IncludeInTracksArray;

    /// <summary>The laps of a race, which sets them on a copy of its own; 0 on the course that all share.</summary>
    public int LapCount { get; set; }

    /// <summary>A copy for a race, without laps.</summary>
    public TrackDefinition Clone() => new(Record);
}
