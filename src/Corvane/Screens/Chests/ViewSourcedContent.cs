using System.Globalization;
using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows from where cards come: the box or the offer, closed or open, and nothing for what comes without one.</summary>
public sealed class ViewSourcedContent : ViewBase<ViewSourcedContentParameters>
{
    private readonly Transform m_artworkRoot = null!;
    private SourcedContent? m_shown;
    private ViewContentVisuals? m_artwork;

    public Bindable<bool> HasContainer { get; } = new();

    /// <summary>There is something to open: coins, say, come as they are.</summary>
    public bool HasLid { get; private set; }

    /// <summary>The definitions name a template for the box or the offer; otherwise there is its picture alone.</summary>
    public Bindable<bool> HasArtwork { get; } = new();

    public Bindable<string> SourceName { get; } = new("");

    public Bindable<Sprite?> SourceImage { get; } = new();

    /// <summary>The number on the picture of a driver's new rank; empty for everything else.</summary>
    public Bindable<string> Rank { get; } = new("");

    /// <summary>From where a free box comes; empty for everything else.</summary>
    public Bindable<string> HowOften { get; } = new("");

    protected override void OnSetup(ViewSourcedContentParameters parameters)
    {
        ChestTypeDefinition? chest = parameters.SourcedContent.Chest;
        StoreBundleDefinition? bundle = chest is null ? StoreBundleDefinition.Get((StoreBundles)parameters.SourcedContent.Source) : null;
        SourceName.Value = chest?.Name ?? bundle?.Name ?? "";
        SourceImage.Value = parameters.IsOpen ? chest?.ChestOpenIcon.OrNull() ?? bundle?.OpenedContainerSprite.OrNull() ?? bundle?.ClosedContainerSprite : chest?.ChestClosedIcon.OrNull() ?? bundle?.ClosedContainerSprite;
        Rank.Value = bundle is null ? "" : CharacterDefinition.GetAll().SelectMany(driver => driver.CharacterRankDefinitions.Values).FirstOrDefault(rank => rank.RankBundle == bundle.StoreBundleID)?.Number.ToString(CultureInfo.CurrentCulture) ?? "";
        HowOften.Value = chest is { Category: ChestCategory.Free, OpeningTimeSeconds: > 0 and var seconds }
            ? StringTable.GetString("LABEL_CHEST_HOW_OFTEN", TimeFormatting.LocaliseDuration(seconds), ChestDefinitions.GetChestOriginDefinition(ChestOrigin.Free)?.MaxChestsStack ?? 1) : "";
        HasContainer.Value = SourceImage.Value != null;
        ShowArtwork(parameters, chest, bundle);
        HasLid = chest is not null || HasArtwork || bundle?.OpenedContainerSprite != null;
    }

    protected override void OnShutdown() => HasContainer.Value = false;

    private void ShowArtwork(ViewSourcedContentParameters parameters, ChestTypeDefinition? chest, StoreBundleDefinition? bundle)
    {
        if (m_shown != parameters.SourcedContent)
        {
            m_shown = parameters.SourcedContent;
            Destroy(m_artwork.OrNull()?.SceneObject);
            m_artwork = (chest?.TemplateName ?? bundle?.OpeningTemplate).Asset<SceneObject>().OrNull()?.GetComponent<ViewContentVisuals>() is { } template ? Instantiate(template, m_artworkRoot) : null;
        }
        HasArtwork.Value = m_artwork != null;
        m_artwork.OrNull()?.Setup(chest is not null ? new ViewContentVisualsParameters(chest) { IsOpen = parameters.IsOpen } : new ViewContentVisualsParameters(bundle!));
    }
}
