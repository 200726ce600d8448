using Corvane.Data;
using Corvane.Data.Profile;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>A badge before the backing of its tier.</summary>
public sealed class ViewProfileBadgeDefinition : ViewBase<ViewProfileBadgeDefinitionParameters>
{
    public Bindable<string> BadgeName { get; } = new("");

    /// <summary>What the tier is called.</summary>
    public Bindable<string> TierName { get; } = new("");

    public Bindable<Sprite?> Image { get; } = new();

    public Bindable<Colour> IconColour { get; } = new(Colour.White);

    public Bindable<Sprite?> Backing { get; } = new();

    /// <summary>Light wanders over the highest tiers.</summary>
    public Bindable<bool> IsReflective { get; } = new();

    /// <summary>The player has won it, or its next tier, and not looked at it yet.</summary>
    public Bindable<bool> IsNew { get; } = new();

    protected override void OnSetup(ViewProfileBadgeDefinitionParameters parameters)
    {
        ProfileBadgeDefinition? badge = ProfileBadgeDefinition.Get(parameters.Badge);
        ProfileBadgeTierDefinition? tier = ProfileBadgeTierDefinition.Get(parameters.Tier);
        (BadgeName.Value, TierName.Value) = (StringTable.GetString(badge?.Name ?? 0), StringTable.GetString(tier?.Name ?? 0));
        (Image.Value, IconColour.Value, Backing.Value) = (badge?.Content.Asset<Sprite>(), tier?.IconColour ?? Colour.White, tier?.Background.Asset<Sprite>());
        (IsReflective.Value, IsNew.Value) = (tier is { Reflective: true }, !PlayerProfileManager.IsProfileItemSeen(parameters.Badge));
    }
}
