using Corvane.Race.Presentation;

namespace Corvane.Race.Track;

/// <summary>A piece of road that a quake has thrown up; it breaks into what it is made of.</summary>
public sealed class RumbletObstacleCollision : ObstacleCollision
{
    private readonly RandomSceneObjectEnabler? m_randomObjectEnabler;

    protected override void PlayCollisionFX()
    {
        if (m_randomObjectEnabler.OrNull() is { CurrentGroupIndex: >= 0 } looks)
        {
            PlayCollisionFX(FXActivatorByIndexParams.For(looks.CurrentGroupIndex));
        }
        else
        {
            base.PlayCollisionFX();
        }
    }
}
