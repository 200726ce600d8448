using Corvane.Data.Racing;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>A set of things to collect along the track.</summary>
public sealed class CollectablesCommunityChallengeConfiguration : DataAsset
{
    private readonly string[] m_contents = [];

    /// <summary>The set of this time, or null.</summary>
    public static CollectablesCommunityChallengeConfiguration? Active =>
        GameplayModifierDefinition.Get(GameplayModifier.Collectables) is { DefaultConfig: { Length: > 0 } name } ? Engine.Resources.Find<CollectablesCommunityChallengeConfiguration>(name) : null;

    /// <summary>The model of each thing.</summary>
    public IReadOnlyList<string> Contents => m_contents;

    public int ContentCount => m_contents.Length;
}
