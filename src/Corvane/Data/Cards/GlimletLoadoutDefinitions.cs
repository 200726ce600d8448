using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>A set of power-ups that a player puts together.</summary>
public sealed class GlimletLoadoutDefinition(ClientDataApi.GlimletLoadoutDefinition record) : DataDefinition<GlimletLoadout, GlimletLoadoutDefinition>
{
    public GlimletLoadout LoadoutID => record.GlimletLoadout;

    public int Index => record.Index;
}

/// <summary>A place in such a set.</summary>
public sealed class GlimletSlotDefinition(ClientDataApi.GlimletSlotDefinition record) : DataDefinition<GlimletSlot, GlimletSlotDefinition>
{
    public GlimletSlot SlotID => record.GlimletSlot;

    public int Index => record.Index;
}

/// <summary>Which rarity a place has at each player level.</summary>
public sealed class GlimletSlotRarityLookup(ClientDataApi.GlimletSlotRarityLookup record) : DataDefinition<GlimletSlot, GlimletSlotRarityLookup>
{
    public GlimletSlot SlotID => record.GlimletSlot;

    public GlimletSlotRarityDataDefinition[] RarityData { get; } =
        [.. record.RarityData?.Select(step => new GlimletSlotRarityDataDefinition(step?.PlayerLevel ?? 0, step?.Rarity ?? 0)) ?? []];

    /// <summary>The highest rarity that the player's level has reached.</summary>
    public Rarities GetSlotRarity(int playerLevel)
    {
        (Rarities best, int bestOrder) = (Rarities.Common, 0);
        foreach (GlimletSlotRarityDataDefinition step in RarityData.Where(step => step.PlayerLevel <= playerLevel))
        {
            if (RarityDefinition.Get(step.Rarity) is { } rarity && rarity.Order >= bestOrder)
            {
                (best, bestOrder) = (step.Rarity, rarity.Order);
            }
        }
        return best;
    }
}

/// <summary>The rarity of a place from a player level on.</summary>
public sealed record GlimletSlotRarityDataDefinition(int PlayerLevel, Rarities Rarity);

/// <summary>How places and cards of a rarity look.</summary>
public sealed class GlimletAndSlotRarityDataLookup(ClientDataApi.GlimletAndSlotRarityDataLookup record) : DataDefinition<Rarities, GlimletAndSlotRarityDataLookup>
{
    public Rarities RarityID => record.Rarity;

    public SceneObject? GlimletSlotPodiumTemplate => record.SlotPodTemplateName.Asset<SceneObject>();

    public SceneObject? GlimletCapTemplate => record.GlimletCapTemplateName.Asset<SceneObject>();

    public SceneObject? LargeGlimletCapTemplate => record.LargeGlimletCapTemplateName.Asset<SceneObject>();

    public Sprite? FrameImageSprite => record.Image?.CardFrame.Asset<Sprite>();

    public Sprite? SelectedFrameImageSprite => record.Image?.SecondCardFrame.Asset<Sprite>();

    public Sprite? UpgradeFrameImageSprite => record.Image?.ThirdCardFrame.Asset<Sprite>();

    public Sprite? MaxFrameImageSprite => record.Image?.FourthCardFrame.Asset<Sprite>();

    public Sprite? AssignedFrameImageSprite => record.Image?.FifthCardFrame.Asset<Sprite>();
}
