using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data;

/// <summary>How a difficulty is shown.</summary>
public sealed class DifficultyDefinition(ClientDataApi.DifficultyDefinition record) : DataDefinition<Difficulty, DifficultyDefinition>
{
    public Difficulty Difficulty => record.Difficulty;

    public string DifficultyName => StringTable.GetString(record.Label?.Name ?? 0);

    public Colour DifficultyColour { get; } = record.Colour.ToColour();

    public Sprite? PanelImage => record.Image?.Difficulty.Asset<Sprite>();
}

/// <summary>What a mode of racing asks of a track.</summary>
public sealed class TracksPerRaceModeDefinition(ClientDataApi.TracksPerRaceModeDefinition record) : DataDefinition<Tracks, TracksPerRaceModeDefinition>
{
    public RaceMode RaceMode => record.RaceMode;

    public Tracks TrackType => record.Track;

    public int Laps => record.Laps;

    /// <summary>The time to beat, as a text.</summary>
    public string CreatorTime => record.CreatorTime ?? "";
}

/// <summary>What a surface throws up behind a racer.</summary>
public sealed class TrackSurfaceDefinition(ClientDataApi.TrackSurfaceDefinition record) : DataDefinition<TrackSurfaceTypes, TrackSurfaceDefinition>
{
    public TrackSurfaceTypes TrackSurfaceTypes => record.TrackSurfaceTypes;

    public CharacterEffectType CharacterEffect => record.CharacterEffect;
}
