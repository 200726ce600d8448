using System.Globalization;
using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Shows a league: its name, badge and trophies, the courses that it opens, and its box for the season.</summary>
public sealed class ViewTier : ViewBase<ViewTierParameters>
{
    private static readonly Colour s_copper = Colour.Parse("#B8581F");
    private static readonly Colour s_steel = Colour.Parse("#1757C2");
    private static readonly Colour s_gold = Colour.Parse("#C98A00");

    private readonly ViewNewTrack[] m_trackViews = [];

    public Bindable<string> TierName { get; } = new("");

    public Bindable<Sprite?> TierBadge { get; } = new();

    public Bindable<string> Trophies { get; } = new("");

    /// <summary>The metal of the league.</summary>
    public Bindable<Colour> Ground { get; } = new();

    public Bindable<bool> HasSeasonBox { get; } = new();

    public Bindable<string> SeasonBox { get; } = new("");

    protected override void OnSetup(ViewTierParameters parameters)
    {
        TierDefinition tier = parameters.TierDef;
        (TierName.Value, TierBadge.Value, Trophies.Value) = (tier.NameString, tier.TierBadgeWreath, tier.EntryTrophies.ToString("n0", CultureInfo.CurrentCulture));
        Ground.Value = tier.TierIndex <= 3 ? s_copper : tier.TierIndex <= 6 ? s_steel : s_gold;
        TrackDefinition[] tracks = [.. TrackManager.OnOffer.Where(track => tier.TracksUnlocked?.Contains(track.TrackType) == true)];
        for (int i = 0; i < m_trackViews.Length; i++)
        {
            m_trackViews[i].Show(tracks.ElementAtOrDefault(i));
        }
        ChestTypeDefinition? box = tier.SeasonParticipation ? ChestDefinitions.GetChestTypeDefinition(ChestDefinitions.GetChestTypeFromCategory(tier.SeasonChestCategory, tier.Tier)) : null;
        (HasSeasonBox.Value, SeasonBox.Value) = (box is not null, box?.Name ?? "");
    }
}
