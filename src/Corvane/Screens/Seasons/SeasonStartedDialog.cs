using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Announces a new season: its box, what earns it, and which leagues fill it better.</summary>
public sealed class SeasonStartedDialog : GuiPageContent
{
    private readonly ViewSeason m_seasonView = null!;

    /// <summary>Some of the leagues that take part, from the lowest to the highest.</summary>
    private readonly Image[] m_tierBadges = [];

    /// <summary>How to win the box: by races, or first by a higher league.</summary>
    public Bindable<string> Task { get; } = new("");

    /// <summary>Remembers on this device that the player knows of the season.</summary>
    public static void MarkSeen()
    {
        int season = SeasonManager.CurrentSeason.SeasonNumber;
        if (SeasonManager.Instance!.LastSeenSeasonStartedNotification != season)
        {
            SeasonManager.Instance.LastSeenSeasonStartedNotification = season;
            QXPropertyStore.SaveDelayed();
        }
    }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        MarkSeen();
        AtHide(static () => QXEventDispatch.GenerateEvent(EventNames.OnSeasonStartAcknowledged));
        m_seasonView.Refresh(new ViewSeasonParameters(SeasonManager.CurrentSeason));
        Task.Value = SeasonManager.HasPlayerEnteredSeason
            ? StringTable.GetString("LABEL_SEASON_FINISH_RACES", Season.SeasonProgressRequirement)
            : StringTable.GetString(Strings.LABEL_SEASON_INFO_ENTRY, SeasonManager.LowestSeasonTier?.NameString ?? "");
        TierDefinition[] tiers = [.. TiersManager.SortedTiers.Where(tier => tier.SeasonParticipation)];
        for (int i = 0; i < m_tierBadges.Length && tiers.Length > 0; i++)
        {
            m_tierBadges[i].Sprite = tiers[i * (tiers.Length - 1) / Math.Max(1, m_tierBadges.Length - 1)].TierBadgeWreath;
        }
    }
}
