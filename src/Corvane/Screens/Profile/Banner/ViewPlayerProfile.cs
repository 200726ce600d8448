using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Looks;
using Corvane.Data.Profile;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A player's banner: name and title, a driver, and badges before a pattern in a frame.</summary>
public sealed class ViewPlayerProfile : ViewBase<ViewPlayerProfileParameters>
{
    private readonly ViewBannerPattern m_pattern = null!;
    private readonly ViewProfileBadgeDefinition[] m_badgeViews = [];
    private readonly Text m_name = null!;
    private readonly Text m_title = null!;

    public Bindable<string> PlayerName { get; } = new("");

    public Bindable<string> Title { get; } = new("");

    public Bindable<Sprite?> ProfileImage { get; } = new();

    public Bindable<Sprite?> Frame { get; } = new();

    public Bindable<Colour> FrameColour { get; } = new(Colour.White);

    /// <summary>How the frame looks beyond its colour, if that colour says so.</summary>
    public Bindable<Material?> FrameMaterial { get; } = new();

    /// <summary>Where a part of the banner is seen; null for a badge that it does not have.</summary>
    public Transform? Find(ProfileItemType part, int badge) => part switch
    {
        ProfileItemType.ProfileTitle => m_title.Transform,
        ProfileItemType.ProfileBadge => m_badgeViews[badge].SceneObject.ActiveSelf ? m_badgeViews[badge].Transform : null,
        _ => Transform,
    };

    protected override void OnSetup(ViewPlayerProfileParameters parameters)
    {
        ProfileLoadoutState loadout = parameters.Loadout;
        (PlayerName.Value, ProfileImage.Value) = (parameters.PlayerName, DriverPortraits.Get(parameters.Captain));
        Title.Value = StringTable.GetString(ProfileTitleDefinition.Get(loadout.Title)?.Content ?? 0);
        ThemeAsset? theme = ProfileColourDefinition.Get(loadout.PatternColour)?.ColourAsset.Asset<ThemeAsset>();
        TextPalette.Paint(m_name, theme.OrNull()?.PrimaryTextGradient);
        TextPalette.Paint(m_title, theme.OrNull()?.SecondaryTextGradient);
        m_pattern.Show(loadout.Pattern, loadout);
        (Frame.Value, FrameColour.Value) = (ProfileFrameDefinition.Get(loadout.Frame)?.Content.Asset<Sprite>(), ProfileColourDefinition.ColourOf(loadout.FrameColour));
        FrameMaterial.Value = ProfileColourDefinition.Get(loadout.FrameColour)?.ColourAsset.Asset<ThemeAsset>().OrNull()?.Material;
        for (int i = 0; i < m_badgeViews.Length; i++)
        {
            bool hasBadge = loadout.Badges.ElementAtOrDefault(i) != 0;
            m_badgeViews[i].SetActive(hasBadge);
            if (hasBadge)
            {
                m_badgeViews[i].Refresh(new ViewProfileBadgeDefinitionParameters(loadout.Badges[i], loadout.BadgeTiers.ElementAtOrDefault(i)));
            }
        }
    }
}
