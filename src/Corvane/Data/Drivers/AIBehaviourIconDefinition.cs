using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>The icons that tell what a computer driver is up to, one for each way of driving.</summary>
public sealed class AIBehaviourIconDefinition(ClientDataApi.AIBehaviourIcons record) : DataDefinition<AIBehaviourIconTypes, AIBehaviourIconDefinition>
{
    public AIBehaviourIconTypes IconType => record.BehaviourIconType;

    public Sprite? Background => record.Background.Asset<Sprite>();

    public Colour Colour { get; } = Colour.White.WithAlpha(record.Opacity);

    public bool ShowPendingAnimation => record.ShowPendingAnimation;

    public Sprite? GetIconForProfileType(CharacterProfile profile) => profile switch
    {
        CharacterProfile.Aggressive => record.Aggressive.Asset<Sprite>(),
        CharacterProfile.Balanced => record.Balanced.Asset<Sprite>(),
        CharacterProfile.Competitive => record.Competitive.Asset<Sprite>(),
        CharacterProfile.Defensive => record.Defensive.Asset<Sprite>(),
        CharacterProfile.Supportive => record.Supportive.Asset<Sprite>(),
        _ => null,
    };
}
