using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>One thing that a box, an offer, a quest or an event brings: its picture on the colour of its rarity, and how much of it.</summary>
public sealed class ViewReward : ViewBase<ViewRewardParameters>
{
    /// <summary>Unspecific cards of each kind, by what a bundle or a box calls them.</summary>
    private static readonly Dictionary<StoreBundleCategory, GachaDrawType> s_drawTypes = new()
    {
        [StoreBundleCategory.Character] = GachaDrawType.Character,
        [StoreBundleCategory.CharacterSpeed] = GachaDrawType.CharacterSpeed,
        [StoreBundleCategory.CharacterPower] = GachaDrawType.CharacterPower,
        [StoreBundleCategory.CharacterTechnique] = GachaDrawType.CharacterTechnique,
        [StoreBundleCategory.Glimlet] = GachaDrawType.Glimlet,
        [StoreBundleCategory.CarPart] = GachaDrawType.CarPart,
    };

    public Bindable<Sprite?> RewardIcon { get; } = new();

    public Bindable<string> RewardName { get; } = new("");

    /// <summary>The name, with the amount of what is counted: "100 coins", "Gold box".</summary>
    public Bindable<string> Label { get; } = new("");

    public Bindable<string> AmountString { get; } = new("");

    /// <summary>There is more than one, or an amount.</summary>
    public Bindable<bool> AmountStringEnabled { get; } = new();

    public Bindable<Colour> RarityPanelColor { get; } = new(Colour.White);

    public Bindable<bool> HasRarity { get; } = new();

    /// <summary>The marks of the rarity, if it has one.</summary>
    public Bindable<Sprite?> RarityIcon { get; } = new();

    public Bindable<bool> RewardIsEmpty { get; } = new();

    /// <summary>Shows the first thing that a bundle brings: a box as such, not what is in it.</summary>
    public void Show(StoreBundles bundle)
    {
        StoreBundleDefinition? definition = StoreBundleDefinition.Get(bundle);
        Refresh(definition?.GetAllRewardViewParameters(simplified: definition.ContainsOnlyChest).FirstOrDefault() ?? new ViewRewardParameters());
    }

    protected override void OnSetup(ViewRewardParameters parameters)
    {
        (Sprite? icon, string name, Rarities rarity) = LookOf(parameters);
        (RewardIcon.Value, RewardName.Value) = (icon, name);
        RewardIsEmpty.Value = parameters.IsEmpty || icon == null;
        RarityDefinition? look = RarityDefinition.Get(rarity);
        RarityPanelColor.Value = (look ?? RarityDefinition.Get(Rarities.Common))!.PanelColor;
        (HasRarity.Value, RarityIcon.Value) = (look is not null, look?.FrameSprite);
        (int minimum, int maximum) = (parameters.RewardAmountMin, parameters.RewardAmountMax);
        AmountString.Value = minimum < maximum ? StringTable.GetString(Strings.LABEL_X_DASH_Y, minimum, maximum) : minimum.ToString("n0", CultureInfo.CurrentCulture);
        Label.Value = parameters.TargetResource == 0 ? name
            : minimum < maximum ? StringTable.GetString($"AMOUNT_{parameters.TargetResource}", AmountString.Value) : new ResourceAmount(parameters.TargetResource, minimum).Label;
        AmountStringEnabled.Value = parameters.TargetChest == 0 && parameters.TargetProfileItem == 0 && (parameters.TargetResource != 0 || Math.Max(minimum, maximum) > 1);
    }

    private static (Sprite? Icon, string Name, Rarities Rarity) LookOf(ViewRewardParameters reward)
    {
        if (ResourceDefinition.Get(reward.TargetResource) is { } resource)
        {
            return (resource.ThumbImageSprite, resource.Name, RarityDefinition.NoRarity);
        }
        if (ChestDefinitions.GetChestTypeDefinition(reward.TargetChest) is { } chest)
        {
            return (chest.ChestClosedIcon, chest.Name, RarityDefinition.NoRarity);
        }
        if (GlimletDefinition.Get(reward.TargetGlimlet) is { } glimlet)
        {
            return (glimlet.Icon, glimlet.Name, glimlet.Rarity);
        }
        if (CarPartDefinition.Get(reward.TargetCarPart) is { } part)
        {
            return (part.IconSprite, part.Name, part.Rarity);
        }
        if (CharacterDefinition.Get(reward.TargetCharacter) is { } driver)
        {
            return (DriverPortraits.Get(driver.CharacterID), driver.Name, RarityDefinition.NoRarity);
        }
        if (reward.TargetProfileItem != 0)
        {
            IProfileItemDefinition item = ProfileItemDefinition.Get(reward.TargetProfileItem);
            return (item.Picture.Asset<Sprite>(), StringTable.GetString(item.Name), item.Rarity);
        }
        GachaDrawType kind = reward.DrawType != 0 ? reward.DrawType : s_drawTypes.GetValueOrDefault(reward.BundleCategory);
        return (CardRewardVisualDefinition.Get(kind)?.MainIcon(reward.Rarity), RarityDefinition.Get(reward.Rarity)?.Name ?? "", reward.Rarity);
    }
}
