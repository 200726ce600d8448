using Corvane.Meta.LiveEvents;

namespace Corvane.Race.Track;

/// <summary>A set of things to collect along the track.</summary>
public sealed class CollectablesCommunityChallengeConfiguration : DataAsset
{
    private readonly SceneObject m_visualTemplate = null!;
    private readonly Sprite[] m_contents = [];
    private readonly bool m_useCustomPadding;
    private readonly float m_padding;

    /// <summary>The set of the live event that runs, or else the usual one; null for none.</summary>
    public static CollectablesCommunityChallengeConfiguration? Active =>
        EventManager.Instance.OrNull()?.GetActiveCollectablesConfigurationName() is { Length: > 0 } name ? Engine.Resources.Find<CollectablesCommunityChallengeConfiguration>(name) : null;

    /// <summary>Shows one of the pictures on the track.</summary>
    public SceneObject VisualTemplate => m_visualTemplate;

    /// <summary>The picture of each thing.</summary>
    public IReadOnlyList<Sprite> Contents => m_contents;

    public int ContentCount => m_contents.Length;

    /// <summary>How far apart the race display shows them, at the most; null for its usual distance.</summary>
    public float? Padding => m_useCustomPadding ? m_padding : null;
}
