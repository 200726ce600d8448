using Corvane.Race.Track;
using RaceData = ClientDataApi.RaceData;

namespace Corvane.Data;

/// <summary>The tuning of the race simulation.</summary>
public sealed class RaceDataDefinition(RaceData raceSettings)
{
    /// <summary>The values as designers wrote them; what they left out reads 0.</summary>
    public RaceData Settings { get; } = raceSettings;

    /// <summary>What a kind of road adds to a racer's speed.</summary>
    public float TrackTypeAdditionalSpeed(KnotTrackType trackType) => trackType switch
    {
        KnotTrackType.ConveyorFast => Settings.ConveyorsFastAdditionalSpeed,
        KnotTrackType.ConveyorSlow => Settings.ConveyorsSlowAdditionalSpeed,
        KnotTrackType.Jump => Settings.JumpAdditionalSpeed,
        _ => 0,
    };
}
