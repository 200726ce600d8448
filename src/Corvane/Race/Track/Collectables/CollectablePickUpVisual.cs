namespace Corvane.Race.Track;

/// <summary>The picture of a thing that is to be collected.</summary>
public sealed class CollectablePickUpVisual : Component
{
    private readonly SpriteRenderer m_renderer = null!;

    public void SetUp(int index, CollectablesCommunityChallengeConfiguration configuration) => m_renderer.Sprite = configuration.Contents[index];
}
