using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Meta.Tutorial;
using Tarvo.Enums;

namespace Corvane.Meta.Achievements;

/// <summary>All that there is to achieve.</summary>
public static class Deeds
{
    private const string Prefix = "LABEL_ACHIEVEMENT_NAME_";
    private const float MilesInAMetre = 0.000621371f;
    private const int SecondsInAMinute = 60;

    /// <summary>Power-ups that hit others, and how often they are to hit for each step.</summary>
    private static readonly Glimlet[] s_hitting =
    [
        Glimlet.ProjectileRocket, Glimlet.ProjectileLaser, Glimlet.ProjectileBomb, Glimlet.ProjectileMine, Glimlet.ProjectileQuake, Glimlet.ProjectileHoming, Glimlet.ProjectileSpikes,
        Glimlet.ProjectileTrail, Glimlet.ProjectileLightning, Glimlet.BoostDrill,
    ];

    /// <summary>The rest, and how often each is to be used for its first step; the second takes ten times as much.</summary>
    private static readonly (Glimlet PowerUp, int Uses)[] s_used =
        [(Glimlet.ShieldVortex, 10), (Glimlet.ScreenEffectSoundwave, 50), (Glimlet.BoostInvincibility, 30), (Glimlet.BoostSpeed, 50), (Glimlet.ShieldGhost, 30)];

    /// <summary>Makes them anew for a player, in the order in which they are shown.</summary>
    public static IReadOnlyList<Deed> Make() =>
    [
        Road("icon_crown", "WIN_STREAK", Count(Counters.WinStreak), (2, 1), (5, 2), (10, 3)),
        Road("icon_lap", "DISTANCE", () => (int)(Read(Counters.DistanceDriven) * MilesInAMetre), (10, 1), (1000, 2), (10_000, 3)),
        Road("icon_leaderboard", "PERFECT_WIN", Count(Counters.PodiumHatTricks), (1, 1), (10, 2), (100, 3)),
        Road("icon_speed", "SLIPSTREAM", () => Read(Counters.TimeInSlipstream) / SecondsInAMinute, (10, 2), (600, 3)),
        Road("icon_power", "SUPER_DAMAGE", Count(Counters.SuperDamageHits), (100, 2), (1000, 3)),
        Road("icon_boost", "DASH_PAD_CHARGE", Count(Counters.ChargedDashPadUses), (100, 2), (1000, 3)),
        Road("icon_swap", "SKIM_BOOST", Count(Counters.SkimBoostsReceived), (30, 2), (300, 3)),
        Road("icon_gift", "GIFT", Count(Counters.CapsuleGiftsReceived), (100, 2), (1000, 3)),
        .. CharacterDefinition.GetAll().Where(driver => driver.VisibleToPlayer && HasDeed(driver)).OrderBy(driver => driver.GetSortOrder).Select(driver => new Deed(
            AchievementGroup.Drivers, "", Prefix + "PLAY_AS", "DEED_PLAY_AS", () => Player?.GetCharacterState(driver.CharacterID).WinCount ?? 0, [(10, 1), (100, 3)], () => driver.Name)
        {
            Key = $"{Prefix}PLAY_AS_{driver.CharacterID}",
            Driver = driver.CharacterID,
        }),
        .. s_hitting.Select(powerUp => Use(powerUp, "DEED_HITS", () => GlimletManager.GetGlimletState(powerUp).EffectTriggered, powerUp == Glimlet.ProjectileHoming ? 50 : 30)),
        .. s_used.Select(one => Use(one.PowerUp, "DEED_USES", () => GlimletManager.GetGlimletState(one.PowerUp).Activated, one.Uses)),
        Career("icon_race", "PASS_FTUE", () => FTUEManager.Instance.OrNull()?.IsPhaseComplete(FTUEPhase.FirstRace) == true ? 1 : 0, (1, 1)),
        Career("resource_coin", "GROSS_COINS", Count(Counters.TotalSoftCurrencyAEarned), (1000, 1), (50_000, 2), (1_000_000, 3)),
        Career("icon_upgrade", "SLOT_UPGRADE", Count(Counters.GlimletsUpgraded), (1, 1), (2, 2), (3, 3)),
        Career("icon_leagues", "REACH_TIER", () => TiersManager.CurrentTierDefinition?.TierIndex ?? 0, (2, 2), (3, 3), (4, 4), (5, 5), (6, 6), (7, 7)),
        Career("icon_star", "MAX_LEVEL", PlayerDataManager.GetPlayerLevel, (Math.Max(1, PlayerDataManager.MaxPlayerLevel), 1)),
    ];

    /// <summary>The platform knows those with kart parts of their own, and of all others one.</summary>
    private static bool HasDeed(CharacterDefinition driver) => driver.KartOwnerID == driver.CharacterID || driver.CharacterID == Characters.ClassicZephro;

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    private static int Read(Counters counter) => Player?.GetCounterState(counter).Value ?? 0;

    private static Func<int> Count(Counters counter) => () => Read(counter);

    private static Deed Road(string picture, string name, Func<int> progress, params (int, int)[] targets) => new(AchievementGroup.Road, picture, Prefix + name, "DEED_" + name, progress, targets);

    private static Deed Career(string picture, string name, Func<int> progress, params (int, int)[] targets) => new(AchievementGroup.Career, picture, Prefix + name, "DEED_" + name, progress, targets);

    private static Deed Use(Glimlet powerUp, string measure, Func<int> progress, int first) =>
        new(AchievementGroup.PowerUps, "", Prefix + "POWER_UP", measure, progress, [(first, 2), (first * 10, 3)], () => GlimletDefinition.Get(powerUp)?.Name ?? "")
        {
            Key = $"{Prefix}{powerUp}",
            PowerUp = powerUp,
        };
}
