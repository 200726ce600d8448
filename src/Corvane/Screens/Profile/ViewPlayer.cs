using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Profile;

/// <summary>Who a player is, how far the player has come, and what was counted on the way.</summary>
public class ViewPlayer : ViewBase<ViewPlayerParameters>
{
    private const float MetresInKilometre = 1000;
    private const float MilesInKilometre = 0.621371f;

    private readonly ViewPlayerProfile? m_playerProfileView;

    public Bindable<bool> IsLocalPlayer { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    public Bindable<string> AccountIdString { get; } = new("");

    public Bindable<int> LevelAsInt { get; } = new();

    /// <summary>Experience on the way to the next level, what that takes, and the share of it that is done.</summary>
    public Bindable<int> XP { get; } = new();

    public Bindable<int> XPTotal { get; } = new();

    public Bindable<float> XPProgress { get; } = new();

    public Bindable<int> TrophyCountAsInt { get; } = new();

    public Bindable<int> PrestigeCount { get; } = new();

    /// <summary>How near the next league is, as a share and in words.</summary>
    public Bindable<float> TrophyProgress { get; } = new();

    public Bindable<string> TrophyProgressString { get; } = new("");

    public Bindable<string> TierName { get; } = new("");

    public Bindable<string> TierNumber { get; } = new("");

    public Bindable<Sprite?> TierIcon { get; } = new();

    public Bindable<bool> HasTierIcon { get; } = new();

    public Bindable<string> StatTotalRaces { get; } = new("");

    public Bindable<string> StatTotalWins { get; } = new("");

    public Bindable<string> StatWinPercentage { get; } = new("");

    /// <summary>Races in which the player's own driver came in first.</summary>
    public Bindable<string> StatFirstPlaces { get; } = new("");

    /// <summary>All of them, also those who are the variant of another.</summary>
    public Bindable<string> StatDriversUnlocked { get; } = new("");

    public Bindable<string> StatGlimletsUnlocked { get; } = new("");

    public Bindable<string> StatGlimletsActivated { get; } = new("");

    public Bindable<string> StatGlimletHits { get; } = new("");

    public Bindable<string> StatMaxTrophies { get; } = new("");

    /// <summary>The highest league that the player has ever been in.</summary>
    public Bindable<string> StatHighestSeries { get; } = new("");

    /// <summary>Power-ups that cannot get any better.</summary>
    public Bindable<string> StatCardsMaxed { get; } = new("");

    public Bindable<string> StatFavouriteDriver { get; } = new("");

    public Bindable<string> StatFavouriteGlimlet { get; } = new("");

    public Bindable<string> StatTotalRaceCoinsEarned { get; } = new("");

    /// <summary>Races in which the player's team came in on all three first places.</summary>
    public Bindable<string> StatPodiumPointsHatTrick { get; } = new("");

    /// <summary>In kilometres.</summary>
    public Bindable<string> StatDistanceDriven { get; } = new("");

    public void Action_CopyAccountIDToClipboard() => Application.Clipboard = AccountIdString.Value;

    protected override void OnSetup(ViewPlayerParameters parameters)
    {
        LocalPlayerState local = PlayerStateManager.Instance!.LocalPlayerState;
        PlayerState player = parameters.PlayerState ?? local;
        IsLocalPlayer.Value = player.AccountId == local.AccountId;
        (PlayerName.Value, AccountIdString.Value) = (player.PlayerName, player.AccountIdString);
        ShowLevel(player);
        ShowLeague(player);
        ShowCounters(player);
        ShowCards(player);
        m_playerProfileView.OrNull()?.Refresh(new ViewPlayerProfileParameters(player));
    }

    private void ShowLevel(PlayerState player)
    {
        (LevelAsInt.Value, XP.Value) = (player.GetResourceAmount(Resource.Level), player.GetResourceAmount(Resource.XP));
        XPTotal.Value = PlayerLevelDefinition.Get(LevelAsInt.Value)?.RequiredXPToLevelUp ?? 0;
        XPProgress.Value = XPTotal.Value == 0 ? 0 : (float)XP.Value / XPTotal.Value;
    }

    private void ShowLeague(PlayerState player)
    {
        int trophies = player.GetResourceAmount(Resource.Trophies);
        (TrophyCountAsInt.Value, PrestigeCount.Value) = (trophies, player.GetResourceAmount(Resource.Prestige));
        TierDefinition? tier = TierDefinition.Get(player.Tier), next = TiersManager.SortedTiers.FirstOrDefault(one => one.TierIndex > (tier?.TierIndex ?? -1));
        (TierName.Value, TierNumber.Value, TierIcon.Value, HasTierIcon.Value) = (tier?.NameString ?? "", tier?.TitleString ?? "", tier?.SmallTierBadgeWreath, tier?.HasIcon == true);
        TrophyProgress.Value = next is null ? 1 : (float)trophies / next.EntryTrophies;
        TrophyProgressString.Value = next is null ? Write(trophies) : StringTable.GetString(Strings.LABEL_X_OF_Y, Write(trophies), Write(next.EntryTrophies));
    }

    private void ShowCounters(PlayerState player)
    {
        foreach ((Bindable<string> shown, Counters counter) in new[]
        {
            (StatTotalRaces, Counters.RacesRun), (StatTotalWins, Counters.RacesWon), (StatFirstPlaces, Counters.FirstPlaceFinishes), (StatMaxTrophies, Counters.MaxTrophies),
            (StatDriversUnlocked, Counters.CharsUnlocked), (StatGlimletsUnlocked, Counters.GlimletsUnlocked), (StatGlimletsActivated, Counters.GlimletsActivated),
            (StatGlimletHits, Counters.GlimletHits), (StatTotalRaceCoinsEarned, Counters.TotalSoftCurrencyAEarned), (StatPodiumPointsHatTrick, Counters.PodiumHatTricks),
        })
        {
            shown.Value = Write(player.GetCounterState(counter).Value);
        }
        int races = player.GetCounterState(Counters.RacesRun).Value;
        StatWinPercentage.Value = StringTable.GetString(Strings.LABEL_PERCENTAGE, WriteExactly(races < 1 ? 0 : 100f * player.GetCounterState(Counters.RacesWon).Value / races));
        float kilometres = player.GetCounterState(Counters.DistanceDriven).Value / MetresInKilometre;
        StatDistanceDriven.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, WriteExactly(kilometres * MilesInKilometre), WriteExactly(kilometres));
        StatHighestSeries.Value = TiersManager.GetTierForTrophyAmount(player.GetCounterState(Counters.MaxTrophies).Value)?.TitleString ?? "";
    }

    private void ShowCards(PlayerState player)
    {
        StatFavouriteDriver.Value = NameMostUsed(CharacterDefinition.GetAll(), driver => player.GetCharacterState(driver.CharacterID).UseCount, driver => driver.Name);
        GlimletDefinition[] cards = [.. GlimletDefinition.GetAll().Where(glimlet => glimlet.IsGacha)];
        StatFavouriteGlimlet.Value = NameMostUsed(cards, card => player.GetGlimletState(card.GlimletID).UseCount, card => card.Name);
        StatCardsMaxed.Value = Write(cards.Count(card => player.GetGlimletState(card.GlimletID).IsMaxLevel));
    }

    private static string NameMostUsed<T>(IEnumerable<T> all, Func<T, int> countUses, Func<T, string> name) where T : class =>
        all.Where(one => countUses(one) > 0).MaxBy(countUses) is { } most ? name(most) : StringTable.GetString(Strings.LABEL_NA);

    private static string Write(float number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private static string WriteExactly(float number) => number.ToString("n2", CultureInfo.CurrentCulture);
}
