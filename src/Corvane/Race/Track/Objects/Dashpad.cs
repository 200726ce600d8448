using System.Collections;
using Corvane.Data;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>A plate on the road that sends racers off faster.</summary>
public sealed class Dashpad : Visitable
{
    private readonly float m_cooldownSeconds = 3;
    private CollisionCooldown m_collisionCooldown = null!;
    private Routine? m_chargeRoutine;

    /// <summary>Whether the pad gives its larger boost.</summary>
    public bool IsCharged => m_chargeRoutine is not null;

    /// <summary>Charges the pad for a while, anew if it is charged.</summary>
    public void Charge()
    {
        StopRoutine(m_chargeRoutine);
        m_chargeRoutine = StartRoutine(Discharge());
    }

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

    private void Event_OnRaceChunksLoaded() => RaceWorldInformation.Instance.OrNull()?.AddTrackObject(TrackObjectTypes.BoostPad, this);

    private IEnumerator Discharge()
    {
        yield return new WaitForSeconds(GameDefinitionsLoader.RaceSettings.Settings.DashpaddingChargedDurationInSecs);
        m_chargeRoutine = null;
    }
}
