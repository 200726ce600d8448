using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>A weapon that flies, and touches whatever lies on its way, however fast it is.</summary>
public abstract class WeaponProjectile : Weapon
{
    private readonly bool m_isCollidable = true;
    private readonly CastHit[] m_physicsHitResults = new CastHit[16];

    public Vector3 PreviousPosition { get; private set; }

    public override TrackObjectTypes TrackObjectType => TrackObjectTypes.WeaponProjectile;

    public override string? LayerName => "WeaponDynamic";

    public override int DurationMS => (int)(Owner.Params.PowerupProjectileLifetimeDurationInMS * DurationModifier);

    /// <summary>The piece of track that it is on.</summary>
    public abstract RuntimeTrackPiece? GetCurrentPiece();

    protected override void LateUpdate()
    {
        base.LateUpdate();
        PreviousPosition = Transform.Position;
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        PreviousPosition = Transform.Position;
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        if (m_isCollidable)
        {
            Sweep(PreviousPosition, CharacterDefaultParameters.Instance!.ColliderSphereRadius);
        }
    }

    /// <summary>Touches everything between an earlier place and the present one.</summary>
    private void Sweep(Vector3 from, float radius)
    {
        Vector3 way = Transform.Position - from;
        float length = way.Length();
        if (length < 1e-4f || TrackLocation is null || !World.HasTrackObjects(TrackLocation.TrackChunkID))
        {
            return;
        }
        int hits = Physics.SphereCast(from, radius, way / length, length, m_physicsHitResults, WeaponManager.TrackObjectColliderLayers, triggers: true);
        for (int i = 0; i < hits; i++)
        {
            if (m_physicsHitResults[i].Collider is { } collider && !ReferenceEquals(collider.SceneObject, SceneObject))
            {
                OnContact(collider);
            }
        }
    }
}
