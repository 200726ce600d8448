using Corvane.Race.Presentation;

namespace Corvane.Race.Track;

/// <summary>What is seen when an obstacle breaks and when it comes back.</summary>
public partial class ObstacleCollision
{
    private readonly FXType m_collisionEffectType;
    private readonly Transform? m_collisionEffectHandle;
    private readonly FXType m_respawnEffectType;
    private readonly Transform? m_respawnEffectHandle;

    protected virtual void PlayCollisionFX() => PlayObstacleFX(m_collisionEffectType, m_collisionEffectHandle);

    protected virtual void PlayRespawnFX() => PlayObstacleFX(m_respawnEffectType, m_respawnEffectHandle);

    protected void PlayCollisionFX(IFXCoreParams parameters) => PlayObstacleFX(m_collisionEffectType, m_collisionEffectHandle, parameters);

    private void PlayObstacleFX(FXType type, Transform? handle, params ReadOnlySpan<IFXCoreParams> parameters)
    {
        if (type != FXType.None && FXManager.Instance.OrNull()?.Acquire(type) is { } effect)
        {
            Transform place = handle.OrNull() ?? Transform;
            effect.Transform.SetPositionAndRotation(place.Position, place.Rotation);
            effect.Play(parameters);
        }
    }

    /// <summary>Tells how many effects of each kind the road needs.</summary>
    private void UseEffects(bool uses)
    {
        if (FXManager.Instance is { } effects)
        {
            foreach (FXType type in (ReadOnlySpan<FXType>)[m_collisionEffectType, m_respawnEffectType])
            {
                if (uses)
                {
                    effects.RegisterFXUser(type);
                }
                else
                {
                    effects.UnregisterFXUser(type);
                }
            }
        }
    }
}
