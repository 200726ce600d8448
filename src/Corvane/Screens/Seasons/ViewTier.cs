using System.Globalization;
using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Shows a league: its name, badge and trophies, where the player stands to it, its courses, the drivers that it opens, and its box for the season.</summary>
public sealed class ViewTier : ViewBase<ViewTierParameters>
{
    /// <summary>How grey pictures are in a league that is still locked. With a rest of colour, and lighter, dark courses stand out from their ground.</summary>
    private const float LockedGreyscale = 0.7f, LockedBrightness = 1.2f;

    private static readonly Colour s_copper = Colour.Parse("#B8581F");
    private static readonly Colour s_steel = Colour.Parse("#1757C2");
    private static readonly Colour s_gold = Colour.Parse("#C98A00");
    private static readonly Colour s_ink = Colour.Parse("#0C2C36");
    private static readonly Colour s_quietInk = Colour.Parse("#4C6B74");
    private static readonly Colour s_paleInk = Colour.Parse("#A9C8CF");

    /// <summary>The courses that the league opens, and all on which its races take place.</summary>
    private readonly ViewNewTrack[] m_trackViews = [];
    private readonly ViewNewTrack[] m_courseViews = [];
    private readonly GatchaCardsLayout? m_discoveredGatchaCardSpawner;

    /// <summary>How fast the league's karts are: below the first threshold, below the second, and above both.</summary>
    private readonly Sprite? m_lowSprite;
    private readonly Sprite? m_mediumSprite;
    private readonly Sprite? m_highSprite;
    private readonly float m_lowThreshold;
    private readonly float m_mediumThreshold;

    /// <summary>On the pictures of courses and drivers.</summary>
    private readonly List<GreyscaleAndBrightnessModifier> m_baseMeshEffect = [];

    public TierDefinition? Definition { get; private set; }

    public Bindable<string> TierName { get; } = new("");

    public Bindable<Sprite?> TierBadge { get; } = new();

    public Bindable<string> Trophies { get; } = new("");

    /// <summary>The metal of the league.</summary>
    public Bindable<Colour> Ground { get; } = new();

    /// <summary>The player has risen beyond the league, is in it, or has yet to reach it.</summary>
    public Bindable<bool> IsPassed { get; } = new();

    public Bindable<bool> IsCurrent { get; } = new();

    public Bindable<bool> IsLocked { get; } = new();

    /// <summary>What is readable on the card: light for the player's own league, dark for the others.</summary>
    public Bindable<Colour> Ink { get; } = new();

    public Bindable<Colour> QuietInk { get; } = new();

    public Bindable<string> Courses { get; } = new("");

    public Bindable<string> LapCount { get; } = new("");

    public Bindable<Sprite?> SpeedSprite { get; } = new();

    public Bindable<bool> HasNewTracks { get; } = new();

    /// <summary>The league opens a driver: who comes first of several.</summary>
    public Bindable<bool> HasNewGatcha { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    public Bindable<Sprite?> DriverPicture { get; } = new();

    public Bindable<bool> HasSeasonBox { get; } = new();

    public Bindable<string> SeasonBox { get; } = new("");

    /// <summary>What is in that box, as numbers and in words.</summary>
    public Bindable<int> SeasonChestCardCount { get; } = new();

    public Bindable<int> SeasonChestHardCurrency { get; } = new();

    public Bindable<string> SeasonChestCards { get; } = new("");

    public Bindable<string> SeasonChestPrisms { get; } = new("");

    public Bindable<string> SeasonChestCoins { get; } = new("");

    /// <summary>Tells what else the league brings.</summary>
    public void Action_ShowDetails() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.tier_details, new TierDetailsDialogParameters(Definition!));

    protected override void OnSetup(ViewTierParameters parameters)
    {
        TierDefinition tier = parameters.TierDef;
        Definition = tier;
        (TierName.Value, TierBadge.Value, Trophies.Value) = (tier.NameString, tier.TierBadgeWreath, Number(tier.EntryTrophies));
        Ground.Value = tier.TierIndex <= 3 ? s_copper : tier.TierIndex <= 6 ? s_steel : s_gold;
        int standing = (parameters.Current ?? TiersManager.CurrentTierDefinition)?.TierIndex ?? 0;
        (IsPassed.Value, IsCurrent.Value, IsLocked.Value) = (tier.TierIndex < standing, tier.TierIndex == standing, tier.TierIndex > standing);
        (Ink.Value, QuietInk.Value) = IsCurrent ? (s_ink, s_quietInk) : (Colour.White, s_paleInk);
        SpeedSprite.Value = tier.CharacterMaxSpeedReduction < m_lowThreshold ? m_lowSprite : tier.CharacterMaxSpeedReduction < m_mediumThreshold ? m_mediumSprite : m_highSprite;
        ShowCourses(tier);
        ShowDrivers(tier);
        GetComponentsInChildren(includeInactive: true, m_baseMeshEffect);
        m_baseMeshEffect.ForEach(picture => (picture.GreyscaleFactor, picture.Brightness) = (IsLocked ? LockedGreyscale : 0, LockedBrightness));
        ShowBox(tier.SeasonParticipation ? ChestDefinitions.GetChestTypeDefinition(ChestDefinitions.GetChestTypeFromCategory(tier.SeasonChestCategory, tier.Tier)) : null);
    }

    protected override void OnShutdown() => m_discoveredGatchaCardSpawner.OrNull()?.Shutdown();

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private static void Show(ViewNewTrack[] views, Tracks[]? tracks)
    {
        TrackDefinition[] shown = [.. TrackManager.OnOffer.Where(track => tracks?.Contains(track.TrackType) == true)];
        for (int i = 0; i < views.Length; i++)
        {
            views[i].Show(shown.ElementAtOrDefault(i));
        }
    }

    private void ShowCourses(TierDefinition tier)
    {
        Show(m_trackViews, tier.TracksUnlocked);
        Show(m_courseViews, tier.TracksInRotation);
        HasNewTracks.Value = tier.TracksUnlocked is { Length: > 0 };
        Courses.Value = StringTable.GetString("LABEL_TIER_COURSES", tier.TracksInRotation?.Length ?? 0);
        LapCount.Value = StringTable.GetString("LABEL_TIER_LAPS", tier.LeagueRaceLaps);
    }

    private void ShowDrivers(TierDefinition tier)
    {
        IReadOnlyList<CharacterDefinition> drivers = CharactersManager.GetCharacterDefinitionsUnlockedAtTier(tier.Tier);
        HasNewGatcha.Value = drivers.Count > 0;
        (DriverName.Value, DriverPicture.Value) = drivers is [{ } first, ..] ? (first.Name, DriverPortraits.Get(first.CharacterID)) : ("", null);
        m_discoveredGatchaCardSpawner.OrNull()?.Setup(drivers);
    }

    private void ShowBox(ChestTypeDefinition? box)
    {
        (HasSeasonBox.Value, SeasonBox.Value) = (box is not null, box?.Name ?? "");
        (SeasonChestCardCount.Value, SeasonChestHardCurrency.Value) = (box?.TotalCards ?? 0, box?.HardCurrencyAMinimum ?? 0);
        SeasonChestCards.Value = StringTable.GetString("AMOUNT_CARDS", Number(SeasonChestCardCount));
        SeasonChestPrisms.Value = StringTable.GetString("AMOUNT_HARDCURRENCYA", Number(SeasonChestHardCurrency));
        SeasonChestCoins.Value = StringTable.GetString("AMOUNT_SOFTCURRENCYA", Number(box?.SoftCurrencyAMinimum ?? 0));
    }
}
