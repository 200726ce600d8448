using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>A plate on the road that sends racers off faster.</summary>
public sealed class Dashpad : Visitable
{
    private readonly float m_cooldownSeconds = 3;
    private CollisionCooldown m_collisionCooldown = null!;

    public void Trigger(Character character)
    {
        if (m_collisionCooldown.TryCollide(character))
        {
            character.TriggerDashpadding(this);
        }
    }

    protected override void Awake()
    {
        m_collisionCooldown = new CollisionCooldown(m_cooldownSeconds);
        QXEventDispatch.RegisterInterest("OnRaceChunksLoaded", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceChunksLoaded() => RaceWorldInformation.Instance?.AddTrackObject(TrackObjectTypes.BoostPad, this);
}
