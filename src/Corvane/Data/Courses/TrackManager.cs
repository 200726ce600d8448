using Corvane.Data.Racing;
using Tarvo.Enums;

namespace Corvane.Data.Courses;

/// <summary>Answers what the game knows of tracks, their difficulties and the surfaces of their roads.</summary>
public static class TrackManager
{
    /// <summary>The tracks that players may choose, in their order.</summary>
    public static IEnumerable<TrackDefinition> OnOffer => TrackDefinition.GetAll().Where(track => track.IncludeInTracksArray);

    /// <summary>How many tracks are on offer.</summary>
    public static int TrackCount => OnOffer.Count();

    public static TrackDefinition? GetDefinition(Tracks track) => TrackDefinition.GetAll().FirstOrDefault(definition => definition.TrackType == track);

    public static TrackDefinition? GetDefinitionViaSceneName(string track) => TrackDefinition.Get(track);

    public static DifficultyDefinition? GetDifficultyDefinition(Difficulty difficulty) => DifficultyDefinition.Get(difficulty);

    public static TracksPerRaceModeDefinition? GetTracksPerRaceModeDefinition(Tracks track) => TracksPerRaceModeDefinition.Get(track);

    /// <summary>What shows behind a racer on a surface; 0 for nothing.</summary>
    public static CharacterEffectType GetSurfaceEffect(TrackSurfaceTypes type) => TrackSurfaceDefinition.Get(type)?.CharacterEffect ?? 0;
}
