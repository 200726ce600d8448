using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>How a way of driving is shown.</summary>
public sealed class CharacterProfileDefinition(ClientDataApi.CharacterProfile record) : DataDefinition<CharacterProfile, CharacterProfileDefinition>
{
    public CharacterProfile ProfileID => record.Profile;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public Strings DescriptionStringID => record.Label?.Description ?? 0;

    public Strings HUDStringID => record.Label?.FullName ?? 0;

    /// <summary>The frames of a driver's card: as it is, in a dialog, at the highest level, ready for the next one, and selected.</summary>
    public Sprite? DefaultFrameImage => record.Image?.CardFrame.Asset<Sprite>();

    public Sprite? DialogFrameImage => record.Image?.SecondCardFrame.Asset<Sprite>();

    public Sprite? MaxedFrameImage => record.Image?.ThirdCardFrame.Asset<Sprite>();

    public Sprite? UpgradableFrameImage => record.Image?.FourthCardFrame.Asset<Sprite>();

    public Sprite? SelectedFrameImage => record.Image?.FifthCardFrame.Asset<Sprite>();

    public Colour ProfileMainColor { get; } = record.ProfileColour.ToColour();

    public Colour ProfileGradientColourStart { get; } = record.ProfileGradientColourStart.ToColour();

    public Colour ProfileGradientColourEnd { get; } = record.ProfileGradientColourEnd.ToColour();
}

/// <summary>A step of a driver's rank ladder.</summary>
public sealed class CharacterRankDefinition(ClientDataApi.CharacterRankDefinition record)
{
    public Characters Character => record.Character;

    public int Rank => record.Rank;

    /// <summary>The experience that it takes from the rank below.</summary>
    public int RankXPRequired => record.RankXPRequired;

    /// <summary>The bundle whose cost is the price.</summary>
    public StoreBundles RankBundle => record.RankBundle;

    public Sprite? CostIcon => record.Image?.CostIcon.Asset<Sprite>();

    public Sprite?[] RewardIcons => [.. record.Image?.RewardIcons?.Select(name => name.Asset<Sprite>()) ?? []];
}

/// <summary>A team of drivers that the player puts together.</summary>
public sealed class CharacterLoadoutDefinition(ClientDataApi.CharacterLoadoutDefinition record) : DataDefinition<CharacterLoadout, CharacterLoadoutDefinition>
{
    public CharacterLoadout LoadoutID => record.CharacterLoadout;

    public int Index => record.Index;
}

/// <summary>A place in such a team; the first one drives.</summary>
public sealed class CharacterSlotDefinition(ClientDataApi.CharacterSlotDefinition record) : DataDefinition<CharacterSlot, CharacterSlotDefinition>
{
    public CharacterSlot SlotID => record.CharacterSlot;

    public int Index => record.Index;
}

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
