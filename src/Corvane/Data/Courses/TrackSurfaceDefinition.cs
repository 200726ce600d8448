using Tarvo.Enums;

namespace Corvane.Data.Courses;

/// <summary>What a surface throws up behind a racer.</summary>
public sealed class TrackSurfaceDefinition(ClientDataApi.TrackSurfaceDefinition record) : DataDefinition<TrackSurfaceTypes, TrackSurfaceDefinition>
{
    public TrackSurfaceTypes TrackSurfaceTypes => record.TrackSurfaceTypes;

    public CharacterEffectType CharacterEffect => record.CharacterEffect;
}
