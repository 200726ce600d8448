using System.Collections;
using Corvane.Data;
using Corvane.Race.Simulation;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>A plate on the road that sends racers off faster.</summary>
public sealed class Dashpad : Touchable<Dashpad>
{
    private readonly float m_cooldownSeconds = 3;
    private readonly SceneObject? m_chargedEffectTemplate;
    private readonly SceneObject[] m_hideOnCharge = [];
    private CollisionCooldown m_collisionCooldown = null!;
    private Routine? m_chargeRoutine;
    private SceneObject? m_chargedEffectInstance;

    /// <summary>Whether the pad gives its larger boost.</summary>
    public bool IsCharged => m_chargeRoutine is not null;

    /// <summary>Charges the pad for a while, anew if it is charged.</summary>
    public void Charge()
    {
        EndCharge();
        ShowCharge(true);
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
        QXEventDispatch.RegisterInterest(EventNames.OnRaceChunksLoaded, this);
    }

    protected override void OnDestroy()
    {
        EndCharge();
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void Event_OnRaceChunksLoaded() => RaceScene.Road.AddTrackObject(TrackObjectTypes.BoostPad, this);

    private IEnumerator Discharge()
    {
        yield return new WaitForSeconds(GameDefinitionsLoader.RaceSettings.Settings.DashpaddingChargedDurationInSecs);
        EndCharge();
    }

    private void EndCharge()
    {
        if (m_chargeRoutine is not null)
        {
            ShowCharge(false);
            this.SafeStopRoutine(ref m_chargeRoutine);
        }
    }

    private void ShowCharge(bool isCharged)
    {
        if (isCharged && m_chargedEffectTemplate.OrNull() is { } template)
        {
            m_chargedEffectInstance = Instantiate(template, Transform);
        }
        else if (m_chargedEffectInstance.OrNull() is { } shown)
        {
            Destroy(shown);
        }
        Array.ForEach(m_hideOnCharge, thing => thing.SetActive(!isCharged));
    }
}
