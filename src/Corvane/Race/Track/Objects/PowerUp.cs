using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>An item box: gives a power-up to whoever drives through it, and grows back after a while.</summary>
public sealed class PowerUp : Touchable<PowerUp>, IMagneticTrackObject
{
    private readonly SceneObject m_model = null!;
    private readonly ParticleSystem? m_collectPFX;
    private Collider m_collider = null!;
    private MagneticObjectBehaviour m_magneticObjectBehaviour = null!;
    private TrackObjectLocation? m_objectLocation;
    private Action<Character>? m_collect;
    private float m_respawnScaleUpTime;

    /// <summary>When a box that was taken begins to grow back.</summary>
    private double? m_returnsAt;

    public bool CanMagnetise(Character character, float magnetiseDistanceSqr) =>
        // a track that goes away switches its objects off first
        SceneObject.ActiveInHierarchy && m_collider.Enabled && m_objectLocation is { } place && Vector3.DistanceSquared(place.Position, character.CurrentPosition) < magnetiseDistanceSqr;

    public bool Magnetise(Character character) => m_magneticObjectBehaviour.Magnetise(character, m_collect ??= Collect);

    /// <summary>Takes the box off the road for a while; racers of this device get what is in it.</summary>
    public void Collect(Character character)
    {
        if (!m_collider.Enabled)
        {
            return;
        }
        if (character.IsLocal)
        {
            character.CollectPowerup(out _);
        }
        m_model.SetActive(false);
        m_collider.Enabled = false;
        RaceScene.Road.RemoveTrackObject(TrackObjectTypes.PowerUp, m_objectLocation);
        m_returnsAt = Time.Now + character.Params.PowerupCollectRespawnDelay;
        m_collectPFX.OrNull()?.Play();
    }

    protected override void Awake()
    {
        m_collider = GetComponent<Collider>()!;
        m_magneticObjectBehaviour = GetComponent<MagneticObjectBehaviour>()!;
        QXEventDispatch.RegisterInterest(EventNames.OnRaceChunksLoaded, this);
    }

    protected override void Start() => m_respawnScaleUpTime = GlimletManager.QueryBaseParameterFloat(GlimletBaseValueType.RespawnScaleUpTime);

    protected override void OnEnable() => m_collider.Enabled = true;

    protected override void OnDisable() => m_returnsAt = null;

    /// <summary>The box can be taken again once it has grown to half its size.</summary>
    protected override void Update()
    {
        if (m_returnsAt is not { } start || Time.Now < start)
        {
            return;
        }
        if (!m_model.ActiveSelf)
        {
            m_model.SetActive(true);
            RaceScene.Road.AddTrackObject(TrackObjectTypes.PowerUp, m_objectLocation!);
        }
        float size = Time.Now < start + m_respawnScaleUpTime ? (float)(Time.Now - start) / m_respawnScaleUpTime : 1;
        m_model.Transform.LocalScale = new Vector3(size);
        m_collider.Enabled = size > 0.5f;
        m_returnsAt = size < 1 ? start : null;
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceChunksLoaded() => m_objectLocation = RaceScene.Road.AddTrackObject(TrackObjectTypes.PowerUp, this);
}
