using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A card for one thing that can dress the banner.</summary>
public sealed class ViewPlayerProfileOptionSlot : ViewBase<ViewPlayerProfileOptionSlotParameters>
{
    private readonly ViewBannerPattern? m_pattern;
    private readonly ViewProfileBadgeDefinition? m_badge;

    public Bindable<string> OptionName { get; } = new("");

    public Bindable<Sprite?> Image { get; } = new();

    public Bindable<bool> ImageExists { get; } = new();

    public Bindable<bool> IsPattern { get; } = new();

    /// <summary>A badge keeps its shape.</summary>
    public Bindable<bool> IsBadge { get; } = new();

    public Bindable<Colour> ImageColour { get; } = new(Colour.White);

    public Bindable<Colour> BackColour { get; } = new(Colour.White);

    public Bindable<bool> Unlocked { get; } = new();

    public Bindable<bool> Chosen { get; } = new();

    public Bindable<bool> Worn { get; } = new();

    public Bindable<bool> IsNew { get; } = new();

    protected override void OnSetup(ViewPlayerProfileOptionSlotParameters parameters)
    {
        (OptionName.Value, Unlocked.Value, Chosen.Value, Worn.Value, IsNew.Value) = (parameters.Name, parameters.IsUnlocked, parameters.IsChosen, parameters.IsWorn, parameters.IsNew);
        (IsPattern.Value, IsBadge.Value) = (parameters.Pattern is not null, parameters.ItemType == ProfileItemType.ProfileBadge);
        (Image.Value, ImageExists.Value, ImageColour.Value, BackColour.Value) = (parameters.Image, parameters.Image != null, parameters.ImageColour, parameters.BackColour);
        if (parameters.Pattern is var (pattern, banner))
        {
            m_pattern!.Show(pattern, banner);
        }
        if (parameters.Badge is { } badge)
        {
            m_badge!.Refresh(badge);
        }
    }
}
