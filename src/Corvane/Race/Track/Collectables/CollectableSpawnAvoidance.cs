using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Keeps things to collect away from a place of the scene.</summary>
public sealed class CollectableSpawnAvoidance : Component
{
    private readonly float m_radius = 1;

    public float Radius => m_radius;

    protected override void Awake() => QXEventDispatch.RegisterInterest(EventNames.OnRaceChunksLoaded, this);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceChunksLoaded() => RaceScene.Road.AddTrackObject(TrackObjectTypes.CollectableAvoidance, this);
}
