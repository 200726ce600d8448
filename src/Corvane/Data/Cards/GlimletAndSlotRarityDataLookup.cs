using Tarvo.Enums;

namespace Corvane.Data.Cards;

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
