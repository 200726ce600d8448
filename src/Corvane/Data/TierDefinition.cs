using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.TierDefinition;

namespace Corvane.Data;

/// <summary>A rung of the trophy ladder: what it takes to stand on it, its tracks and badges, and how much it slows racers down.</summary>
public sealed class TierDefinition(Record record) : DataDefinition<Tiers, TierDefinition>
{
    public Tiers Tier => record.Tier;

    public int TierIndex => record.TierIndex;

    public int EntryTrophies => record.EntryTrophies;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public Strings TitleStringID => record.Label?.Description ?? 0;

    public string NameString => StringTable.GetString(NameStringID);

    public string TitleString => StringTable.GetString(TitleStringID);

    public bool SeasonParticipation => record.SeasonParticipation;

    public int SeasonTrophyReset => record.SeasonTrophyReset;

    public int LeagueRaceLaps => record.LeagueRaceLaps;

    public ChestCategory SeasonChestCategory => record.SeasonChestCategory;

    public Tracks[]? TracksInRotation => record.TracksInRotation;

    public Tracks[]? TracksUnlocked => record.TracksUnlocked;

    /// <summary>Added to the speed of all racers.</summary>
    public float CharacterMaxSpeedReduction => record.CharacterMaxSpeedReduction;

    /// <summary>Added to what an edge costs.</summary>
    public float CharacterGrindSpeedReduction => record.CharacterGrindSpeedReduction;

    public Sprite? TierBadgeWreath => record.Image?.Background.Asset<Sprite>();

    public Sprite? TierBadgeFlag => record.Image?.Main.Asset<Sprite>();

    public Sprite? TierBadgePrestigeIcon => record.Image?.Icon.Asset<Sprite>();

    public Sprite? TierPrestigeBadgeStars => record.Image?.SecondaryIcon.Asset<Sprite>();

    public Sprite? TierRibbon => record.Image?.Ribbon.Asset<Sprite>();

    public Sprite? SmallTierBadgeWreath => Small(TierBadgeWreath, record.Image?.Background);

    public Sprite? SmallTierBadgeFlag => Small(TierBadgeFlag, record.Image?.Main);

    public Sprite? SmallTierBadgePrestigeIcon => Small(TierBadgePrestigeIcon, record.Image?.Icon);

    public bool HasIcon => TierBadgeWreath != null && SmallTierBadgeWreath != null;

    public bool HasPrestige => TierPrestigeBadgeStars != null;

    /// <summary>The small variant of a badge, which only badges have that exist at all.</summary>
    private Sprite? Small(Sprite? large, string? name) => large == null ? null : (name + record.LowResSuffix).Asset<Sprite>();
}
