using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Profile;
using Corvane.Data.Racing;
using Corvane.Meta.Platform;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Profile;

/// <summary>What the local player can dress the banner with, and how to do it.</summary>
public static class PlayerProfileManager
{
    /// <summary>The places for badges on a banner.</summary>
    public const int BadgeCount = 3;

    /// <summary>What a badge can be brought to, from nothing to the best.</summary>
    public static IReadOnlyList<ProfileBadgeTierDefinition> OrderedBadgeTiers => [.. ProfileBadgeTierDefinition.GetAll().OrderBy(tier => tier.Level)];

    /// <summary>The banner of racers whom the game has put together, as races know it.</summary>
    public static RaceServerAPI.ProfileLoadout? DefaultProfileLoadout => ProfileLoadoutDefinition.Get(Tarvo.Enums.ProfileLoadout.Default) is { } loadout ? new()
    {
        Title = loadout.Title,
        Frame = loadout.Frame,
        FrameColour = loadout.FrameColour,
        Pattern = loadout.Pattern,
        PatternColour = loadout.PatternColour,
        Badges = [.. loadout.Badges],
        BadgeTiers = [.. loadout.BadgeTiers],
    } : null;

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    /// <summary>Whether the player still has to earn an item. An empty place never is locked.</summary>
    public static bool IsProfileItemLocked(ProfileItem item) => item != 0 && Player?.GetProfileItemState(item).IsLocked() != false;

    /// <summary>Whether the player has looked at an item since it was earned.</summary>
    public static bool IsProfileItemSeen(ProfileItem item) =>
        ProcessManager.GetSystemSafe<ClientNotificationManager>()?.IsNotificationActive(ClientNotificationCategory.NewProfileItems, (int)item) != true;

    /// <summary>The player has looked at these.</summary>
    public static void MarkProfileItemsSeen(IEnumerable<ProfileItem> items) =>
        ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkNotificationsOfCategorySeen(ClientNotificationCategory.NewProfileItems, items.Select(item => (int)item));

    /// <summary>What the player has brought a badge to.</summary>
    public static ProfileBadgeTier GetCurrentBadgeTier(ProfileItem badge) =>
        OrderedBadgeTiers.LastOrDefault(tier => tier.Level <= LevelOf(badge))?.ProfileBadgeTier ?? 0;

    /// <summary>What the player can bring a badge to next; 0 when it is at its best.</summary>
    public static ProfileBadgeTier GetNextBadgeTier(ProfileItem badge) =>
        OrderedBadgeTiers.FirstOrDefault(tier => tier.Level > LevelOf(badge))?.ProfileBadgeTier ?? 0;

    /// <summary>Whether a badge has not come so far yet.</summary>
    public static bool IsBadgeTierLocked(ProfileItem badge, ProfileBadgeTier tier) => badge != 0 && LevelOf(badge) < (ProfileBadgeTierDefinition.Get(tier)?.Level ?? 0);

    /// <summary>Whether something on a banner still has to be earned.</summary>
    public static bool IsLoadoutLocked(ProfileLoadoutState loadout) =>
        new[] { loadout.Pattern, loadout.PatternColour, loadout.Frame, loadout.FrameColour, loadout.Title }.Any(IsProfileItemLocked)
        || loadout.Badges.Zip(loadout.BadgeTiers).Any(place => IsBadgeTierLocked(place.First, place.Second));

    /// <summary>Dresses the player's banner. The callback hears whether that worked.</summary>
    public static void SetSelectedProfileItems(ProfileLoadoutState loadout, Action<bool>? callback = null)
    {
        StateServerApi.ProfileLoadout chosen = loadout.ToRecord();
        (string Place, string Before, string After)[] changes = [.. from place in Describe(new(ToRaceLoadout(Player?.ProfileLoadout ?? new ProfileLoadoutState()))).Zip(Describe(new(ToRaceLoadout(loadout))))
                                                                    where place.First != place.Second
                                                                    select (place.First.Place, place.First.Name, place.Second.Name)];
        PlayerRequest.Post(
            Endpoints.ProfileLoadoutSetProfileLoadout,
            new ProfileLoadoutSetProfileLoadout { Badges = chosen.Badges, Title = chosen.Title, Frame = chosen.Frame, Pattern = chosen.Pattern },
            UpdateTypes.UpdateProfileLoadout,
            update =>
            {
                if (update is not null)
                {
                    Array.ForEach(changes, change => MetricsCollector.CustomisationApplied(MetricsCollector.ProfileItemsCategory, change.Place, change.Before, change.After));
                }
                callback?.Invoke(update is not null);
            });
    }

    /// <summary>The player's own banner, as races know it.</summary>
    public static RaceServerAPI.ProfileLoadout GetOwnRaceLoadout() => ToRaceLoadout(Player?.ProfileLoadout ?? new ProfileLoadoutState());

    /// <summary>What lies in each place of a banner, as statistics call it.</summary>
    public static IEnumerable<(string Place, string Name)> Describe(RaceDataDefinition.ProfileLoadout banner) =>
    [
        (nameof(ProfileItemType.ProfileTitle), NameOf(banner.Title)),
        (nameof(ProfileItemType.ProfilePattern), NameOf(banner.Pattern, banner.PatternColour)),
        (nameof(ProfileItemType.ProfileFrame), NameOf(banner.Frame, banner.FrameColour)),
        .. Enumerable.Range(0, BadgeCount).Select(i => ($"{nameof(ProfileItemType.ProfileBadge)}_{i}", NameOf(banner.Badges?.ElementAtOrDefault(i) ?? 0, banner.BadgeTiers?.ElementAtOrDefault(i) ?? 0))),
    ];

    /// <summary>An item with its colour or tier, if it has one.</summary>
    private static string NameOf<T>(ProfileItem item, T kind) where T : struct, Enum =>
        item == 0 ? MetricsEvent.NoneValue : item.GetString() + (kind.Equals(default(T)) ? "" : kind.GetString());

    private static string NameOf(ProfileItem item) => NameOf<ProfileItem>(item, 0);

    private static RaceServerAPI.ProfileLoadout ToRaceLoadout(ProfileLoadoutState banner) => new()
    {
        Title = banner.Title,
        Frame = banner.Frame,
        FrameColour = banner.FrameColour,
        Pattern = banner.Pattern,
        PatternColour = banner.PatternColour,
        Badges = banner.Badges,
        BadgeTiers = banner.BadgeTiers,
    };

    private static int LevelOf(ProfileItem badge) => Player?.GetProfileItemState(badge).GetStash(GachaCardType.ProfileBadge).Level ?? 0;
}
